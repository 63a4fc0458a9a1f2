#pragma once

#include "elements/ElementOperation.h"

// Tapped, the block flies to the first of its targets that lies on the board. Without any it stays.
class FlyToTargetOnClick : public ElementOperation {
protected:
	bool OnClickTrigger() override;

	DESCRIBED(FlyToTargetOnClick, ElementOperation)
};
