#include "tilemap/BlockSet.h"

#include "engine/World.h"

DESCRIBE(BlockSet, rootObject, blockSet, rotation)

void BlockSet::SetIndex(int index)
{
	const int count = blockSet.size();
	if (count == 0)
		return;
	if (index < 0)
		index += count;
	else if (index >= count)
		index -= count;
	currentBlockIndex = index >= 0 && index < count ? index : 0;
}

Ref<Object> BlockSet::GetCurrentBlock() const
{
	return blockSet.empty() ? Ref<Object>() : blockSet[currentBlockIndex];
}

void BlockSet::Show()
{
	Hide();
	Ref<Object> variant = GetCurrentBlock();
	if (!variant)
		return;
	currentObject = CopyInactive(variant);
	currentObject->SetParent(rootObject ? rootObject : Ref<Object>(GetObject()));
	currentObject->SetLocalAngles(rotation);
	currentObject->SetActive(true);
}

void BlockSet::Hide()
{
	DestroyNow(currentObject);
	currentObject = nullptr;
}
