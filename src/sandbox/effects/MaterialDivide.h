#pragma once

#include "engine/Component.h"

#include <string>

// Names the materials into which a battle's model was divided, for the tool that puts it together. In the game it does
// nothing.
class MaterialDivide : public Component {
public:
	int iCount = 1;
	std::string material1, material2, material3, material4;

	DESCRIBED(MaterialDivide, Component)
};
