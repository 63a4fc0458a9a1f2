#pragma once

#include "elements/ElementOperation.h"

// Taps its block once, shortly after it has appeared.
class AutoClick : public ElementOperation {
protected:
	void OnStart() override;

private:
	void Trigger();

	DESCRIBED(AutoClick, ElementOperation)
};
