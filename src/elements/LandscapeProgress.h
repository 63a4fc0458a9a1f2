#pragma once

#include "engine/Component.h"

class WorldSprite;
class WorldText;
struct EventArgs_Block_Devour;

// The level bar over a landscape or a habitat. It shows what each meal has brought, and opens the banner of a new
// level. A tap on it explains how to get on.
class LandscapeProgress : public Component {
public:
	// Adds the bar to a block, if its element is a landscape or a habitat.
	static void AddTo(Object &block, int blockId);

	// Shows the level of an element. Returns true when it has changed since the last call.
	bool SetLandscapeProgress(int blockId);
	void BlockDevourEvent(const EventArgs_Block_Devour &args);

protected:
	void OnCreated() override;

private:
	void HandleLanguageEvent() { SetLandscapeProgress(mElementID); }
	void OnLandscapeClick();

	// Filled in by the template.
	Ref<WorldText> mTitleText;
	Ref<WorldSprite> mSlider; // at full width in the template

	float mFullWidth = 0;
	int mElementID = 0;
	int mCurrentLandscapeLevel = 0; // the level that is shown, from 1; 0 before the first call

	DESCRIBED(LandscapeProgress, Component)
};
