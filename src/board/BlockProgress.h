#pragma once

#include "board/WorkSteps.h"
#include "engine/Component.h"
#include "engine/Handler.h"
#include "ui/MessageBoxData.h"

#include <string_view>

class BlockPanel;
class WorldSprite;
class WorldText;

// The signs over a block: how long it still takes, as a clock or as a bar, and how many steps of its work are done. A
// wait can be ended sooner; onSpeedUp says what happens then. The panel offers what can be done with the block.
class BlockProgress : public Component {
public:
	static Ref<BlockProgress> AddTo(Object &block);
	BlockPanel &Panel() const;

	enum Kind { Clock, Bar };
	void ShowTime(Kind kind);
	// Seconds left, and the whole time: the bar shrinks.
	void SetDisplay(float left, float all);
	// Land that heals, and what a small worker gathers: the bar fills.
	void ShowHealth(int health, int needed);
	void ShowCollecting(float done, float needed);
	// The bar of a building site, of a shop at work, and of a house, which also tells how many sleep there.
	void ShowBuilding(float done, float needed);
	void ShowShop(float done, float needed);
	void ShowSleep(float done, float needed, int sleepers);

	// Work that asks for nothing but a worker has a sign of its own; other work shows its steps once some are done.
	void ShowWork(bool isFree, WorkSteps steps);

	static constexpr float FreeTime = 30; // the last seconds of a wait, which can be skipped for free
	// The player wants a countdown to end. In its free time it does so at once; before that, a box offers ways to
	// shorten it, for diamonds or a video.
	void AskForSpeedUp();
	// The same for a landscape or a habitat that rests: its own window shows its level, and offers to end the rest.
	void ShowLevel(int element);
	Handler<> onSpeedUp;
	Handler<> onCancel; // empty: it cannot be stopped
	Handler<float> onReduceTime;

private:
	void HandleSpeedUpCallback(enClickType type);
	void ShowBar(float share, std::string_view sprite);
	void Fill(float done, float needed);
	void PlayCollectEffect();

	Ref<Object> mClockObj;
	bool mHasClock = false;
	Ref<WorldText> mCountTimeText;
	Ref<Object> mFreeObj;        // in the last half minute
	Ref<WorldSprite> mClockIcon; // a camera while a video can shorten it
	Ref<Object> mBarObj;
	Ref<WorldSprite> mSliderCur;
	Ref<WorldText> mText; // on the bar
	bool mIsCollecting = false;
	float mTime = -1; // below 0: none was shown yet

	Ref<Object> mBuildObj;
	Ref<Object> mProgress;
	Ref<BlockPanel> mPanel;

	DESCRIBED(BlockProgress, Component)
};
