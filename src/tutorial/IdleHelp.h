#pragma once

#include "engine/Component.h"

struct Gesture;

// Helps a player who has touched nothing for a while, and may not know how to go on: three elements in view that he
// could combine now swell for a moment, again and again. GuideManager creates this component.
class IdleHelp : public Component {
public:
	// Seconds since the player has touched anything, had a window to read, or was shown something such as new land.
	float Rest() const { return mRest; }

protected:
	void OnCreated() override;
	void OnDestroyed() override;
	void OnFrame() override;

private:
	void OnTouch(const Gesture &) { mRest = mWaits = 0; }

	float mRest = 0;
	// Seconds without a touch while the player could do something on the board, less a pause for each help.
	float mWaits = 0;

	DESCRIBED(IdleHelp, Component)
};
