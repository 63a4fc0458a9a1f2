#pragma once

#include "engine/Component.h"

struct Gesture;

// Whoever has touched nothing for a while may not know how to go on: three things that he sees and could bring together
// now nod to him, again and again. Part of the tutorials' manager.
class IdleHelp : public Component {
protected:
	void OnCreated() override;
	void OnDestroyed() override;
	void OnFrame() override;

private:
	void OnTouch(const Gesture &) { mWaits = 0; }

	float mWaits = 0; // since the last touch, or since nothing else asks for the player any more

	DESCRIBED(IdleHelp, Component)
};
