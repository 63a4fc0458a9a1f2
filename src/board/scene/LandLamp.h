#pragma once

#include "engine/Component.h"

// A lamp on the board. It lights up when the land around it is open: as soon as the board is shown, or when the player
// opens that land. The lamps light up one after the other, in their order in the scene.
class LandLamp : public Component {
protected:
	void OnStart() override;

private:
	void Look();

	Ref<Object> mShine; // the light, which has the tween that lights it up

	DESCRIBED(LandLamp, Component)
};
