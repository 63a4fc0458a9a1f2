#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// Puts the children of its object into rows, first at the top left. Call LayOut after a change.
class Grid : public Component {
public:
	Vec2 cell{100, 100};
	int columns = 0; // 0: all in one row
	// Where the whole lies around the object: 0 1 begins there and goes right and down, 0.5 0.5 is centred on it.
	Vec2 pivot{0, 1};
	bool isSortedByName = false;

	// Children that are hidden or about to be destroyed take no place.
	void LayOut();

protected:
	void OnEnabled() override;

	DESCRIBED(Grid, Component)
};
