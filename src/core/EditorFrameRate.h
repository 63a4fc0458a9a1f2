#pragma once

#include "engine/Component.h"

// Holds a scene that is being worked on to the game's 30 frames a second.
class EditorFrameRate : public Component {
protected:
	void OnCreated() override;

	DESCRIBED(EditorFrameRate, Component)
};
