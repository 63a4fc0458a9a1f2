#pragma once

#include "engine/Component.h"

class WorldText;

// The arrow over a block. While the player holds a worker there, it says what the worker would do.
class ArrowObj : public Component {
public:
	void SetDisplay(bool isBuilding);

private:
	Ref<WorldText> mText;

	DESCRIBED(ArrowObj, Component)
};
