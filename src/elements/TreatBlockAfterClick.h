#pragma once

#include "elements/ElementOperation.h"

// Tapped, the block sends its healing to sick land. If no land is sick, it keeps the healing.
class TreatBlockAfterClick : public ElementOperation {
protected:
	bool OnClickTrigger() override;

	DESCRIBED(TreatBlockAfterClick, ElementOperation)
};
