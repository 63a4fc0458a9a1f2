#pragma once

#include "engine/Component.h"

#include <vector>

// Keeps the edges of the home screen calm. At the lower left the first three doors that are there stand in sight; a
// small handle shows all others, and how long each is still there. Offers for money always lie behind it. And no more
// than two red marks call at a time: the others wait as small beads until one of the two has been answered.
class CalmEdges : public Component {
protected:
	void OnLate() override;

private:
	void PlaceDoors();
	void Place(Object &door, int place);
	void PlaceMarks();
	void OnHandleClick() { mIsUnfolded = !mIsUnfolded; }

	// Filled in by the template.
	std::vector<Ref<Object>> mDoors; // the most important first
	std::vector<Ref<Object>> mOffers;
	Ref<Object> mHandle;
	bool mIsUnfolded = false;

	DESCRIBED(CalmEdges, Component)
};
