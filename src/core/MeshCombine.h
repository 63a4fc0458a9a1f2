#pragma once

#include "engine/Object.h"

#include <string>
#include <vector>

// Tells a tool which pictures to join into one. In the game it does nothing.
class MeshCombine : public Component {
public:
	std::vector<Ref<Object>> combineObjects;
	Ref<Object> resultObject;
	std::string meshName = "Combined_Meshes";

	DESCRIBED(MeshCombine, Component)
};
