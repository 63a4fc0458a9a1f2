#pragma once

#include "engine/Component.h"

// The way to the debug menu, on the screens over the boards and in test builds only. The screen itself may be hidden
// from there, to see the board alone.
class DebugDoor : public Component {
public:
	void OnDebugMenuClick();

protected:
	void OnStart() override;

private:
	int iClickNum = 0; // on the way

	DESCRIBED(DebugDoor, Component)
};
