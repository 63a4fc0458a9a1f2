#pragma once

#include "elements/AfterClickOpetation.h"
#include "ui/MessageBoxData.h"

// A box that opens for diamonds. A tap asks the player whether he wants to pay.
class CostDiamondAfterClickOpetation : public AfterClickOpetation {
public:
	void OnTriggerAfterClick() override;
	bool AnswersTap() const override { return true; }
	// Opens the box. To be called when the diamonds have been paid.
	void OnCostSuccessTrigger();
	// Opens the selected box, or the first one of an element, when it was paid for in another window.
	static void OnCostDiamondSuccessSelectedBlock(int blockId = 0);

protected:
	bool OnClickTrigger() override { return true; }

private:
	static void HandleAnswer(Cell place, enClickType answer);
	void Pay();

	DESCRIBED(CostDiamondAfterClickOpetation, AfterClickOpetation)
};
