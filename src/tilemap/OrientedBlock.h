#pragma once

#include "tilemap/Block.h"
#include "tilemap/BlockOrientation.h"
#include "tilemap/BlockSet.h"

// A block with a look. All blocks of the game are of this class.
class OrientedBlock : public Block {
public:
	Ref<BlockSet> Centre_Alone; // the look, which is the same for all orientations
	BlockOrientation orientation = BlockOrientation::Default;

	std::vector<Ref<BlockSet>> GetBlockSetsAsArray() const;
	int GetCurrentVariant() const { return Centre_Alone ? Centre_Alone->CurrentIndex() : 0; }
	void SetVariant(int variant) override;
	void RandomiseVariant() override;
	// Shows the next variant, or with -1 the previous one.
	void CycleBlockVariation(int direction);
	// Chooses a random variant. To be called before the block comes onto its map.
	void PreRandomiseBlockOrientations();
	// For tools that make blocks: variants are added to the set that is marked as default, and taken out of it. Without
	// a mark the first set gets it. A set that loses its last variant loses the mark.
	Ref<BlockSet> GetDefaultSet();
	void ClearDefault();
	void Editor_AddToBlockSet(const Ref<Object> &variant);
	Ref<Object> Editor_RemoveFromBlockSet(const Ref<Object> &variant);
	// Sets how the variants are turned within the block, in degrees.
	void SetOffset(Vec3 rotation);
	void Hide() override;

	void ObjectEnteredBlock(QuilletMapBoundObject &object) override;
	void ObjectExitedBlock(QuilletMapBoundObject &object) override;

protected:
	void OnRefreshBlock() override;
	void OnDestroyed() override;

private:
	// The part of its look that is told when something comes onto the block.
	Ref<QuilletMapBoundObject> Shown() const;

	DESCRIBED(OrientedBlock, Block)
};
