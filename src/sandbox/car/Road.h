#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <vector>

// A closed road through some points. The LineRenderer on the same object shows it, and invisible colliders below it
// tell wheels that they are on a road.
class Road : public Component {
public:
	float width = 12;

protected:
	void OnCreated() override;

private:
	std::vector<Vec3> points;

	DESCRIBED(Road, Component)
};
