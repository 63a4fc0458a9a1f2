#pragma once

#include "tilemap/BlockSet.h"

// Something that stands on the board, with its number and its look.
class OrientedBlock : public Component {
public:
	int m_blockID = 0;
	int m_blockSizeX = 1; // in cells
	int m_blockSizeY = 1;
	Ref<BlockSet> Centre_Alone;

	DESCRIBED(OrientedBlock, Component)
};
