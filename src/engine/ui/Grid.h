#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// Puts the children of its object into rows, from left to right and from the top down.
class Grid : public Component {
public:
	Vec2 cell{100, 100}; // the distance from one child to the next
	int columns = 0;     // 0: all in one row
	// The point of the whole grid that lies at the place of its object. With 0 1 the first child stands exactly there,
	// with 0.5 0.5 the children stand around it.
	Vec2 pivot{0, 1};
	bool isSortedByName = false;
	bool keepsPlaces = false; // whether hidden children keep their places, as they will come back

	// Places the children. Hidden ones take no place unless keepsPlaces is set, and neither do those about to be
	// destroyed. Call it after each change. The grid does it by itself when it starts and whenever it is set enabled,
	// even when it is already.
	void LayOut();
	void SetEnabled(bool isEnabled);

protected:
	void OnEnabled() override { LayOut(); }
	void OnStart() override { LayOut(); }

	DESCRIBED(Grid, Component)
};
