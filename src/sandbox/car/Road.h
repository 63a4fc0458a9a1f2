#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <vector>

// A road that closes upon itself, through some points: the band of the LineRenderer beside it, and below it ground that
// wheels know as road.
class Road : public Component {
public:
	float width = 12;

protected:
	void OnCreated() override;

private:
	std::vector<Vec3> points;

	DESCRIBED(Road, Component)
};
