#pragma once

#include "engine/Component.h"

#include <vector>

// While the player carries something over the board, the doors around it fade, so that he sees where he puts it down.
class FadingDoors : public Component {
protected:
	void OnFrame() override;

private:
	std::vector<Ref<Object>> mGroups; // filled in by the template
	bool mAreFaded = false;

	DESCRIBED(FadingDoors, Component)
};
