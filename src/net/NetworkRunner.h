#pragma once

#include "engine/Component.h"

// Calls QVNetworkManager::RunNetwork in every frame, even after a change of scene. For programs without the login
// manager, which does this in the game.
class NetworkRunner : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	DESCRIBED(NetworkRunner, Component)
};
