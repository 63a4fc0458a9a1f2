#pragma once

#include "elements/ElementOperation.h"

// Taps its block once, shortly after it has appeared.
class AutoClick : public ElementOperation {
public:
	bool AnswersTap() const override { return false; }

protected:
	void OnStart() override;

private:
	void Trigger();

	DESCRIBED(AutoClick, ElementOperation)
};
