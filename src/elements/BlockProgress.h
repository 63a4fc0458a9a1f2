#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

class WorldSprite;
class WorldText;

// How far a block is, shown over it: a clock that runs down, or a bar that fills.
class BlockProgress : public Component {
public:
	enum Kind { Clock, Bar };
	static Ref<BlockProgress> AddTo(Object &block, Kind kind);

	// Seconds left, and of how many.
	void SetDisplay(float left, float all);
	// What still takes a little while is ready at once when it is tapped.
	void OnBlockClick();
	Handler<> onSpeedUp;

private:
	Ref<Object> mClockObj;
	Ref<WorldText> mCountTimeText;
	Ref<Object> mBarObj;
	Ref<WorldSprite> mSliderCur;
	float mTime = 0;

	DESCRIBED(BlockProgress, Component)
};
