#pragma once

#include "engine/Component.h"

class Object;

// The touch area of the bubble over a block: a tap there counts as one on the block, or calls the food that the bubble
// asks for. The bubble hangs in front of the cells above while those are free. As soon as something lies there, it
// draws back onto its own block and lets touches through, unless it asks for food.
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
