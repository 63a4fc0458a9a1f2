#pragma once

#include "board/WorkSteps.h"
#include "engine/Component.h"
#include "engine/Handler.h"
#include "ui/MessageBoxData.h"

#include <string_view>

class BlockPanel;
class WorldSprite;
class WorldText;

// The signs over a block: the time that it still needs, as a clock or as a bar, and how many steps of the work on it
// are done. The player can end a wait early here. Panel() shows what can be done with the block.
class BlockProgress : public Component {
public:
	static Ref<BlockProgress> AddTo(Object &block);
	BlockPanel &Panel() const;

	enum Kind { Clock, Bar };
	void ShowTime(Kind kind);
	// Shows how many of all the seconds are left, as a clock or as a bar that shrinks.
	void SetDisplay(float left, float all);
	// Shows how far sick land has healed, as a bar that fills.
	void ShowHealth(int health, int needed);
	// Shows how much a small worker has gathered, as a bar that fills.
	void ShowCollecting(float done, float needed);
	// Shows the progress of a building site.
	void ShowBuilding(float done, float needed);
	// Shows the progress of a shop that works at an order.
	void ShowShop(float done, float needed);
	// Shows the progress of the night in a house, and how many workers sleep there.
	void ShowSleep(float done, float needed, int sleepers);

	// Shows that there is work to do here: with a sign if it costs no energy (isFree), otherwise with its steps, if it
	// has any.
	void ShowWork(bool isFree, WorkSteps steps);

	static constexpr float FreeTime = 30; // the last seconds of a wait, which can be skipped for free
	// Called when the player wants a countdown to end. In its last seconds (FreeTime) it ends at once; before that, a
	// window offers to shorten it for diamonds or a video.
	void AskForSpeedUp();
	// Opens the window of a landscape or a habitat that rests, which shows its level and offers to end the rest.
	void ShowLevel(int element);
	// Called when the player ends the wait, cancels the work, or takes off some seconds by watching a video.
	Handler<> onSpeedUp;
	Handler<> onCancel; // empty when the work cannot be cancelled
	Handler<float> onReduceTime;

private:
	void HandleSpeedUpCallback(enClickType type);
	void ShowBar(float share, std::string_view sprite);
	void Fill(float done, float needed);
	void PlayCollectEffect();

	Ref<Object> mClockObj;
	bool mHasClock = false;
	Ref<WorldText> mCountTimeText;
	Ref<Object> mFreeObj;        // shown in the last seconds (FreeTime)
	Ref<WorldSprite> mClockIcon; // a present if a video can shorten the wait, else a clock
	Ref<Object> mBarObj;
	Ref<WorldSprite> mSliderCur;
	Ref<WorldText> mText; // the text on the bar
	bool mIsCollecting = false;
	float mTime = -1; // the seconds that are shown; below 0 before the first call

	Ref<Object> mBuildObj;
	Ref<Object> mProgress;
	Ref<BlockPanel> mPanel;

	DESCRIBED(BlockProgress, Component)
};
