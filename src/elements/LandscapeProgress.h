#pragma once

#include "engine/Component.h"

class WorldSprite;
class WorldText;
struct EventArgs_Block_Devour;

// The level bar over a landscape or a habitat. It tells what each meal has brought, and opens the banner of a new
// level. A tap on it explains how to get on.
class LandscapeProgress : public Component {
public:
	// Over a block of such an element; nothing over others.
	static void AddTo(Object &block, int blockId);

	// True when the level has changed.
	bool SetLandscapeProgress(int blockId);
	void BlockDevourEvent(const EventArgs_Block_Devour &args);

protected:
	void OnCreated() override;

private:
	void HandleLanguageEvent() { SetLandscapeProgress(mElementID); }
	void OnLandscapeClick();

	// Filled in by the template.
	Ref<WorldText> mTitleText;
	Ref<WorldSprite> mSlider; // in the template as wide as when it is full

	float mFullWidth = 0;
	int mElementID = 0;
	int mCurrentLandscapeLevel = 0; // as it is shown, from 1; 0 before the first

	DESCRIBED(LandscapeProgress, Component)
};
