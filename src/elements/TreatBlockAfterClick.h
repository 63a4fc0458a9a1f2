#pragma once

#include "elements/ElementOperation.h"

// Tapped, the block sends healing to sick land. So far the land cannot be healed, and the block stays.
class TreatBlockAfterClick : public ElementOperation {
protected:
	bool OnClickTrigger() override;

	DESCRIBED(TreatBlockAfterClick, ElementOperation)
};
