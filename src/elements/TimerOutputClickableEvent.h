#pragma once

#include "engine/Component.h"

class Object;

// On the bubble over a block: a touch there is a tap on the block, or calls the food for which the bubble asks. It
// hangs before the cells above while those are free. As soon as something lies there it draws back onto its own block,
// and touches go through it, unless they mean something else than those on the block.
class TimerOutputClickableEvent : public Component {
protected:
	void OnStart() override;
	void OnLate() override;

private:
	void Trigger();
	void DrawBack(bool isBack);

	Ref<Object> mBlock;
	bool mIsBack = false;

	DESCRIBED(TimerOutputClickableEvent, Component)
};
