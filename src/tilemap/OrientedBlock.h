#pragma once

#include "tilemap/BlockSet.h"

// Something that stands on the board, with its number and its look. Pictures of elements on the screens carry it, too.
class OrientedBlock : public Component {
public:
	int m_blockID = 0;
	int m_blockSizeX = 1; // in cells
	int m_blockSizeY = 1;
	Ref<BlockSet> Centre_Alone;

	// Of a block on the board: its piece there, and the count that its element has besides its kind.
	int mPiece = 0;
	int m_freeNum = 0;

	// Of sick land: the healing points that a cell of it needs.
	int m_RequireTreatPoint = 0;
	// Of a closed area: the player's level and the magic sticks that open it, and the elements that must have been
	// found.
	int m_UnlockLevel = -1;
	int m_UnlockRequireMagicStick = 0;
	std::vector<int> m_UnlockBlockId;

protected:
	void OnDestroyed() override;

	DESCRIBED(OrientedBlock, Component)
};
