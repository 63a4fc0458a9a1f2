#pragma once

#include "engine/Component.h"

#include <string>

// Logs for developers how much memory the game holds, after one of three keys: A allocates a lot; B frees that, and
// returns all free memory to the system; U does both in one, with less memory.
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
