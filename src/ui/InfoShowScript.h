#pragma once

#include "config/ShopItemInfo.h"
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/ui/TouchListener.h"

#include <string>
#include <vector>

class Grid;
class Label;
class Widget;

// A note beside something on the screen: what a reward is, what an element does. The note closes after the given time
// or, without one, at a touch anywhere.
class InfoShowScript : public Component, public TouchListener {
public:
	// Shows a text, with the possible rewards below it.
	void Open(const std::string &strContext, Vec3 vPos, float fTime, const std::vector<ShopItemInfo> &rewards = {});
	// Shows a line in the middle of the screen, without a frame.
	void Open2(const std::string &strContext, float fTime);
	void OnCloseClick();

	// A drag or the wheel closes the note, so that the list behind it can be scrolled at once.
	bool TakesDragsBelow() const override { return true; }
	void TouchDragStarted() override { OnCloseClick(); }
	void WheelRolled(float) override { OnCloseClick(); }

private:
	void CloseAfter(float seconds);
	void ShowRewards(const std::vector<ShopItemInfo> &rewards);

	// Filled in by the template.
	Ref<Label> mLabelContext;
	Ref<Label> mLabelContext2;
	Ref<Widget> mBg;
	Ref<Object> mRootObj;  // its place is the middle of the note's upper edge
	Ref<Object> mCloseObj; // covers the screen, and takes the touch that closes the note
	Ref<Grid> mUIGrid;     // the rewards, below the text

	DESCRIBED(InfoShowScript, Component)
};
