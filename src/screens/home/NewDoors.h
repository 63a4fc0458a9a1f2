#pragma once

#include "engine/Component.h"

#include <vector>

// Points out what a new level or a new day has brought to the home screen: as soon as no window is open any more, a
// sign stands over each new door (a button that opens a window), one after the other. Each door is pointed out to a
// player once, except those that he had when this component first ran.
class NewDoors : public Component {
protected:
	void OnStart() override;
	void OnFrame() override;

private:
	void Look();
	void PointOut(Object &door);

	// Filled in by the template.
	std::vector<Ref<Object>> mDoors; // the doors to which no tutorial leads
	Ref<Object> mSign;

	Ref<Object> mShown; // the door that the sign points out

	DESCRIBED(NewDoors, Component)
};
