#pragma once

#include "engine/Component.h"

// Limits a scene to the game's 30 frames a second while it is being developed.
class EditorFrameRate : public Component {
protected:
	void OnCreated() override;

	DESCRIBED(EditorFrameRate, Component)
};
