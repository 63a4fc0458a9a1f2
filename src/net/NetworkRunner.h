#pragma once

#include "engine/Component.h"

// Pumps the connection to the game server, also from scene to scene. For a program without the login manager, which
// does it in the game.
class NetworkRunner : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	DESCRIBED(NetworkRunner, Component)
};
