#pragma once

#include "tilemap/Block.h"
#include "tilemap/BlockOrientation.h"
#include "tilemap/BlockSet.h"

// A block with a look. All blocks are such.
class OrientedBlock : public Block {
public:
	Ref<BlockSet> Centre_Alone; // one look for all orientations
	BlockOrientation orientation = BlockOrientation::Default;

	std::vector<Ref<BlockSet>> GetBlockSetsAsArray() const;
	int GetCurrentVariant() const { return Centre_Alone ? Centre_Alone->CurrentIndex() : 0; }
	void SetVariant(int variant) override;
	void RandomiseVariant() override;
	// Any variant in each orientation, before the block comes onto its map.
	void PreRandomiseBlockOrientations();
	// How the looks lie in the block, in degrees.
	void SetOffset(Vec3 rotation);
	void Hide() override;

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
