#pragma once

#include "engine/Component.h"

// Opens the debug menu, on the screens over the boards and in test builds only. That menu can hide the screen, to show
// only the board.
class DebugDoor : public Component {
public:
	void OnDebugMenuClick();

protected:
	void OnStart() override;

private:
	int iClickNum = 0; // so far

	DESCRIBED(DebugDoor, Component)
};
