#pragma once

#include "engine/Component.h"

class Block;
class BlockMap;

// Something on a map of walls that knows its block, and hears who comes onto that.
class QuilletMapBoundObject : public Component {
public:
	void BindToMap(const Ref<BlockMap> &map, Block &block);
	const Ref<Block> &ParentBlock() const { return parentBlock; }

	virtual void OnObjectEnterBlock(Block &, QuilletMapBoundObject &) {}
	virtual void OnObjectExitBlock(Block &, QuilletMapBoundObject &) {}

protected:
	virtual void OnBindToMap() {}

	Ref<Block> parentBlock;
	Ref<BlockMap> parentMap;

	DESCRIBED(QuilletMapBoundObject, Component)
};
