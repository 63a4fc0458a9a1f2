#include "tilemap/Block.h"

#include "engine/Object.h"
#include "tilemap/BlockSurroundings.h"
#include "tilemap/QuilletMapBoundObject.h"

DESCRIBE(Block, m_blockID, m_blockSizeX, m_blockSizeY, m_RequireTreatPoint, m_UnlockLevel, m_UnlockRequireMagicStick,
	m_UnlockBlockId, actAsEmptyBlock, isNullBlock, retainCollider)

void Block::BindToMap(int newX, int newY, int newDepth, const Ref<BlockSurroundings> &map)
{
	x = newX;
	y = newY;
	depth = newDepth;
	blockMap = map;
	RefreshBlock();
}

void Block::RefreshBlock()
{
	OnRefreshBlock();
	BindChildrenToBlock();
}

void Block::BindChildrenToBlock()
{
	for (const Ref<QuilletMapBoundObject> &object : GetObject().GetAllBelow<QuilletMapBoundObject>())
		object->BindToMap(blockMap, *this);
}
