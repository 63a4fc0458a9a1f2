#pragma once

#include "elements/AfterClickOpetation.h"
#include "ui/MessageBoxData.h"

// A box that opens for diamonds. Each tap asks.
class CostDiamondAfterClickOpetation : public AfterClickOpetation {
public:
	void OnTriggerAfterClick() override;
	bool AnswersTap() const override { return true; }
	// It has been paid.
	void OnCostSuccessTrigger();
	// It has been paid somewhere else: the selected one, or the first of an element, opens.
	static void OnCostDiamondSuccessSelectedBlock(int blockId = 0);

protected:
	bool OnClickTrigger() override { return true; }

private:
	static void HandleAnswer(Cell place, enClickType answer);
	void Pay();

	DESCRIBED(CostDiamondAfterClickOpetation, AfterClickOpetation)
};
