#pragma once

#include "engine/Component.h"

struct Gesture;

// A player who has touched nothing for a while may not know how to go on: three elements in view that he could combine
// now nod to him, again and again. Part of the tutorials' manager.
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
	float mWaits = 0; // the same, but 0 while something else wants the player

	DESCRIBED(IdleHelp, Component)
};
