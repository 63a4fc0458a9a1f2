#pragma once

#include "elements/ElementOperation.h"

// When the block is tapped, it flies to the first of its targets that lies on the board. Without any, it stays.
class FlyToTargetOnClick : public ElementOperation {
public:
	bool AnswersTap() const override { return bool(FindTarget()); }

protected:
	bool OnClickTrigger() override;

private:
	Ref<Object> FindTarget() const;

	DESCRIBED(FlyToTargetOnClick, ElementOperation)
};
