#pragma once

#include "engine/Component.h"

#include <string>

// Tells developers in the log how much memory the game holds, and how that changes: U takes some and gives all that is
// free back to the system, A takes a lot, B gives back what is free.
class ManagedHeapTest : public Component {
protected:
	void OnFrame() override;

private:
	void GiveBack();

	int arraysize = 2 << 20;
	int arraysize_frame = 10 << 20;
	std::string taken;

	DESCRIBED(ManagedHeapTest, Component)
};
