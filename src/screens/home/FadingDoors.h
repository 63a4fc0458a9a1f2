#pragma once

#include "engine/Component.h"

#include <vector>

// Fades the buttons around the board while the player carries something over it, so that he sees where to put it down.
class FadingDoors : public Component {
protected:
	void OnFrame() override;

private:
	std::vector<Ref<Object>> mGroups; // filled in by the template
	bool mAreFaded = false;

	DESCRIBED(FadingDoors, Component)
};
