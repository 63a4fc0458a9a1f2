#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <string>
#include <vector>

// What lies over an area as long as it is closed. Stands beside the area's rules in its block template; an area without
// one has white clouds and keeps its secrets.
class AreaClouds : public Component {
public:
	std::vector<std::string> clouds{"yun_1", "yun_2", "yun_3", "yun_4"};
	// Clouds out of which something looks, in turn. With five of them no two neighbours are the same; a thing has the
	// same place in the lists of all lands, so that this holds over their borders, too.
	std::vector<std::string> sights;
	Color tint;   // far inside; at the border they have their own colours
	Color mist;   // once the player may open it
	Vec3 sign{0}; // where the sign of what is still needed stands, from the middle of the area

	DESCRIBED(AreaClouds, Component)
};
