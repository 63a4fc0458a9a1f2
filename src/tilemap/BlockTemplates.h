#pragma once

#include "engine/PerRun.h"
#include "tilemap/OrientedBlock.h"

#include <unordered_map>

struct BlockTemplates {
	// The template of every element, by its number. Filled when the board is set up (GameElements).
	inline static PerRun<std::unordered_map<int, Ref<OrientedBlock>>> m_BlockSet;
};
