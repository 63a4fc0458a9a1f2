#pragma once

#include "engine/Component.h"

// A lamp on the board that goes on when the player comes, or when he opens the land around it, a little after the lamps
// before it in the scene.
class LandLamp : public Component {
protected:
	void OnStart() override;

private:
	void Look();

	Ref<Object> mShine; // with the tween that lights it up

	DESCRIBED(LandLamp, Component)
};
