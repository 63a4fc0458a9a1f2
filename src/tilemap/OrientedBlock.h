#pragma once

#include "tilemap/Block.h"
#include "tilemap/BlockOrientation.h"
#include "tilemap/BlockSet.h"

// A block with a look. All blocks are such.
class OrientedBlock : public Block {
public:
	Ref<BlockSet> Centre_Alone; // one look for all orientations
	BlockOrientation orientation = BlockOrientation::Default;

	void ObjectEnteredBlock(QuilletMapBoundObject &object) override;
	void ObjectExitedBlock(QuilletMapBoundObject &object) override;

protected:
	void OnRefreshBlock() override;
	void OnDestroyed() override;

private:
	// Hears of what comes onto the block.
	Ref<QuilletMapBoundObject> Shown() const;

	DESCRIBED(OrientedBlock, Block)
};
