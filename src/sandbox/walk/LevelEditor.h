#pragma once

#include "engine/Component.h"

// A tool for laying out a map. It sits on the top object of the map, whose children are areas and whose grandchildren
// are cells. It marks all of them with templates of the game, and removes the marks again.
class LevelEditor : public Component {
public:
	void AddNodes();
	void RemoveNodes();

	DESCRIBED(LevelEditor, Component)
};
