#pragma once

#include "elements/ElementOperation.h"

// A place that opens when something happens elsewhere. A tap tells the player what it waits for.
class WaitingPlace : public ElementOperation {
public:
	bool AnswersTap() const override;

protected:
	bool OnClickTrigger() override;

	DESCRIBED(WaitingPlace, ElementOperation)
};
