#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <string>
#include <vector>

// The look of the clouds over a closed area. This component belongs to the area's block template, beside the area's
// rules (OrientedBlock); an area without it has plain white clouds.
class AreaClouds : public Component {
public:
	std::vector<std::string> clouds{"yun_1", "yun_2", "yun_3", "yun_4"};
	// Clouds with something peeping out of them, used in turn. Five of them are enough for neighbours to differ. The
	// same picture has the same index for all areas, so that neighbours also differ across the border of two areas.
	std::vector<std::string> sights;
	Color tint;   // the colour of clouds far inside; those at the border keep their own
	Color mist;   // the colour of the mist, once the player can open the area
	Vec3 sign{0}; // the place of the marker (AreaProgress), from the middle of the area

	DESCRIBED(AreaClouds, Component)
};
