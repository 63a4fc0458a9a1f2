#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <string>
#include <vector>

// The clouds over an area that is still closed. Stands beside the area's rules in its block template; an area without
// one has plain white clouds.
class AreaClouds : public Component {
public:
	std::vector<std::string> clouds{"yun_1", "yun_2", "yun_3", "yun_4"};
	// Clouds out of which something peeps, used in turn. With five of them no two neighbours are the same. The same
	// thing has the same index in the lists of all areas, so that this holds across their borders, too.
	std::vector<std::string> sights;
	Color tint;   // of clouds far inside; those at the border keep their own colours
	Color mist;   // of the mist, once the player may open the area
	Vec3 sign{0}; // where the sign of what is still needed stands, from the middle of the area

	DESCRIBED(AreaClouds, Component)
};
