#include "tilemap/BlockSet.h"

#include "engine/Random.h"
#include "engine/World.h"

DESCRIBE(BlockSet, rootObject, blockSet, rotation)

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

void BlockSet::RandomiseVariant()
{
	SetIndex(RandomInt(0, blockSet.size()));
	Show();
}

void BlockSet::Hide()
{
	DestroyNow(currentObject);
	currentObject = nullptr;
}
