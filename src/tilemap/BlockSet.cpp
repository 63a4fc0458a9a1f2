#include "tilemap/BlockSet.h"

#include "engine/Random.h"
#include "engine/World.h"
#include "tilemap/Block.h"
#include "tilemap/BlockSurroundings.h"

DESCRIBE(BlockSet, rootObject, currentBlockIndex, blockSet, rotation, isDefaultSet)

int BlockSet::InRange(int index) const
{
	const int count = blockSet.size();
	if (index < 0)
		index += count;
	else if (index >= count)
		index -= count;
	return index >= 0 && index < count ? index : 0;
}

Ref<Object> BlockSet::GetVariant(int index) const
{
	return blockSet.empty() ? Ref<Object>() : blockSet[InRange(index)];
}

void BlockSet::Editor_AddToBlockSet(const Ref<Object> &variant)
{
	std::erase(blockSet, nullptr);
	if (variant && std::ranges::find(blockSet, variant) == blockSet.end())
		blockSet.push_back(variant);
}

Ref<Object> BlockSet::Editor_RemoveFromBlockSet(const Ref<Object> &variant)
{
	std::erase(blockSet, nullptr);
	return std::erase(blockSet, variant) > 0 ? variant : nullptr;
}

// The blocks of one map of walls share a pool of the copies that they do not show any more.
AssetPool *BlockSet::Pool() const
{
	const Ref<Block> block = GetObject().Get<Block>();
	return block && block->blockMap ? &block->blockMap->pool : nullptr;
}

void BlockSet::Refresh()
{
	if (!currentObject || mShownVariant != GetCurrentBlock())
		Show();
}

void BlockSet::Show()
{
	Hide();
	Ref<Object> variant = GetCurrentBlock();
	if (!variant)
		return;
	mShownVariant = variant;
	AssetPool *pool = Pool();
	currentObject = pool ? pool->Instantiate(variant) : CopyInactive(variant);
	currentObject->SetParent(rootObject ? rootObject : Ref<Object>(GetObject()));
	currentObject->SetLocalAngles(rotation);
	currentObject->SetActive(true);
}

void BlockSet::RandomiseVariant()
{
	RandomiseIndex();
	Show();
}

void BlockSet::RandomiseIndex()
{
	SetIndex(RandomInt(0, blockSet.size()));
}

void BlockSet::Hide()
{
	if (AssetPool *pool = Pool())
		pool->Destroy(currentObject);
	else
		DestroyNow(currentObject);
	currentObject = nullptr;
}
