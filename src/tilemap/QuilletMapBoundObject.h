#pragma once

#include "engine/Component.h"

class Block;
class BlockSurroundings;

// An object on a map of walls that knows its block, and is told when other objects come onto this block.
class QuilletMapBoundObject : public Component {
public:
	void BindToMap(const Ref<BlockSurroundings> &map, Block &block);
	const Ref<Block> &ParentBlock() const { return parentBlock; }

	// Whether a StreamingMap may remove the object's block while the block is far from the focus.
	virtual bool DestroyWhenStreaming() const { return destroyWhenStreaming; }
	bool destroyWhenStreaming = true;

	virtual void OnObjectEnterBlock(Block &, QuilletMapBoundObject &) {}
	virtual void OnObjectExitBlock(Block &, QuilletMapBoundObject &) {}

protected:
	virtual void OnBindToMap() {}

	Ref<Block> parentBlock;
	Ref<BlockSurroundings> parentMap;

	DESCRIBED(QuilletMapBoundObject, Component)
};
