#pragma once

#include "elements/AfterClickOpetation.h"
#include "ui/MessageBoxData.h"

// A box that opens for diamonds. Each tap asks.
class CostDiamondAfterClickOpetation : public AfterClickOpetation {
public:
	void OnTriggerAfterClick() override;
	bool AnswersTap() const override { return true; }
	// The diamonds have been paid: the box opens.
	void OnCostSuccessTrigger();
	// They have been paid in another window: the selected box opens, or the first one of an element.
	static void OnCostDiamondSuccessSelectedBlock(int blockId = 0);

protected:
	bool OnClickTrigger() override { return true; }

private:
	static void HandleAnswer(Cell place, enClickType answer);
	void Pay();

	DESCRIBED(CostDiamondAfterClickOpetation, AfterClickOpetation)
};
