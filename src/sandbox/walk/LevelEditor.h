#pragma once

#include "engine/Component.h"

// Stands at the top of a map that is being laid out: its children are areas, theirs are cells. It marks all of them
// with templates of the game, and takes the marks away again.
class LevelEditor : public Component {
public:
	void AddNodes();
	void RemoveNodes();

	DESCRIBED(LevelEditor, Component)
};
