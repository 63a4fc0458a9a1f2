#pragma once

#include "engine/Component.h"

#include <string>

// Logs for developers how much memory the game holds when a key is pressed: U allocates some, then returns all free
// memory to the system; A allocates a lot; B returns the free memory.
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
