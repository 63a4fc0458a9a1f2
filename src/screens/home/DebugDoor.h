#pragma once

#include "engine/Component.h"

// The button that opens the debug menu, on the screens over the boards. Only test builds show it. The menu can hide the
// rest of the screen, to show only the board.
class DebugDoor : public Component {
public:
	void OnDebugMenuClick();

protected:
	void OnStart() override;

private:
	int iClickNum = 0; // taps so far

	DESCRIBED(DebugDoor, Component)
};
