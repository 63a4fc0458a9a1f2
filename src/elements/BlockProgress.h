#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

#include <string>

class WorldSprite;
class WorldText;

// What a block tells the player from above: how long it still takes, as a clock or as a bar that fills, or what can be
// done with it, with a button that begins it.
class BlockProgress : public Component {
public:
	static Ref<BlockProgress> AddTo(Object &block);

	enum Kind { Clock, Bar };
	void ShowTime(Kind kind);
	// Seconds left, and of how many.
	void SetDisplay(float left, float all);
	// What still takes a little while is ready at once when it is tapped.
	void OnBlockClick();
	Handler<> onSpeedUp;

	struct Action {
		std::string title;
		std::string button;
		float seconds = 0;
		int energy = 0;
		Handler<> start;
	};
	void ShowAction(const Action &action);
	void HideAction();

private:
	void OnBtnClick();

	Ref<Object> mClockObj;
	Ref<WorldText> mCountTimeText;
	Ref<Object> mBarObj;
	Ref<WorldSprite> mSliderCur;
	float mTime = 0;

	Ref<Object> mTipUI;
	Ref<WorldText> mTitleText;
	Ref<WorldText> mTimeText;
	Ref<WorldText> mButtonText;
	Ref<Object> mEnergyObj; // with the cost below
	Handler<> mBtnEvent;

	DESCRIBED(BlockProgress, Component)
};
