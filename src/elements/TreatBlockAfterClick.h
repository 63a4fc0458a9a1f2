#pragma once

#include "elements/ElementOperation.h"

// Tapped, the block sends its healing to sick land. Where all is well it keeps it.
class TreatBlockAfterClick : public ElementOperation {
protected:
	bool OnClickTrigger() override;

	DESCRIBED(TreatBlockAfterClick, ElementOperation)
};
