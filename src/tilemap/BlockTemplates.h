#pragma once

#include "engine/PerRun.h"
#include "tilemap/OrientedBlock.h"

#include <unordered_map>

struct BlockTemplates {
	// The templates of all elements, areas and kinds of land, by their numbers. GameElements fills this.
	inline static PerRun<std::unordered_map<int, Ref<OrientedBlock>>> m_BlockSet;
};
