#pragma once

#include "elements/ElementOperation.h"

// A place that opens by something elsewhere. Whoever taps it is told what it waits for.
class WaitingPlace : public ElementOperation {
public:
	bool AnswersTap() const override;

protected:
	bool OnClickTrigger() override;

	DESCRIBED(WaitingPlace, ElementOperation)
};
