#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

// Puts the children of its object into rows, from left to right and from the top down.
class Grid : public Component {
public:
	Vec2 cell{100, 100}; // from one child to the next
	int columns = 0;     // 0: all in one row
	// Which part of the whole lies at the grid's place. With 0 1 the first child stands exactly there, with 0.5 0.5 the
	// children stand around it.
	Vec2 pivot{0, 1};
	bool isSortedByName = false;
	bool keepsPlaces = false; // for hidden children, which will come back

	// Other hidden children, and those about to be destroyed, take no place. Call it after each change; the grid does
	// it by itself when it starts and whenever it is set enabled, even when it is already.
	void LayOut();
	void SetEnabled(bool isEnabled);

protected:
	void OnEnabled() override { LayOut(); }
	void OnStart() override { LayOut(); }

	DESCRIBED(Grid, Component)
};
