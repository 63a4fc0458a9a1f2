#pragma once

#include "elements/ElementOperation.h"

// Tapped, the block flies to the first of its targets that lies on the board. Without any it stays.
class FlyToTargetOnClick : public ElementOperation {
public:
	bool AnswersTap() const override { return bool(FindTarget()); }

protected:
	bool OnClickTrigger() override;

private:
	Ref<Object> FindTarget() const;

	DESCRIBED(FlyToTargetOnClick, ElementOperation)
};
