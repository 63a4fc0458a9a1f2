#pragma once

#include "engine/Component.h"

// Stands at the top of a map that is being laid out: its children are areas, theirs are cells. It marks all areas and
// cells with templates of the game, and removes the marks again.
class LevelEditor : public Component {
public:
	void AddNodes();
	void RemoveNodes();

	DESCRIBED(LevelEditor, Component)
};
