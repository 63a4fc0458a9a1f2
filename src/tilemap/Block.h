#pragma once

#include "engine/Component.h"

#include <vector>

class BlockSurroundings;
class QuilletMapBoundObject;

// Something that stands on a map: its number and its size and, for a block of land, what opens or heals that land.
// Pictures of elements on the screens are blocks, too.
class Block : public Component {
public:
	int m_blockID = 0;
	int m_blockSizeX = 1; // in cells
	int m_blockSizeY = 1;

	// Of a block on the board: its piece there, and the count that its element keeps. The number of the element is
	// m_blockID + m_freeNum.
	int mPiece = 0;
	int m_freeNum = 0;

	// Of sick land: the healing points that a cell of it needs.
	int m_RequireTreatPoint = 0;
	// Of a closed area: the player's level and the magic sticks that open it, and the elements that must have been
	// found.
	int m_UnlockLevel = -1;
	int m_UnlockRequireMagicStick = 0;
	std::vector<int> m_UnlockBlockId;

	// Only for maps of walls (src/kit): its place there, and what it shows its neighbours.
	int x = 0, y = 0, depth = 0;
	Ref<BlockSurroundings> blockMap;
	bool actAsEmptyBlock = false; // the blocks around see a gap here
	bool isNullBlock = false;     // holds the place of a block that is not there
	bool retainCollider = true;   // it stays solid on a map that is finished

	void BindToMap(int x, int y, int depth, const Ref<BlockSurroundings> &blockMap);
	// To be called when its neighbours have changed.
	void RefreshBlock();
	// For blocks with several looks. SetVariant chooses one, which is shown from the next refresh on; RandomiseVariant
	// shows a random one at once.
	virtual void SetVariant(int) {}
	virtual void RandomiseVariant() {}
	virtual void Hide() {}
	// Called when an object comes onto the block, or leaves it.
	virtual void ObjectEnteredBlock(QuilletMapBoundObject &) {}
	virtual void ObjectExitedBlock(QuilletMapBoundObject &) {}

protected:
	virtual void OnRefreshBlock() {}
	// Tells all objects below this one to which block and map they belong.
	void BindChildrenToBlock();

	DESCRIBED(Block, Component)
};
