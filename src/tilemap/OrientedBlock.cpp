#include "tilemap/OrientedBlock.h"

#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "tilemap/BlockSurroundings.h"
#include "tilemap/QuilletMapBoundObject.h"

DESCRIBE(OrientedBlock, Centre_Alone)

void OrientedBlock::OnDestroyed()
{
	auto events = GlobalEventManager::GetInstanceWithoutCreate();
	if (mPiece && events)
		events->SetEvent(EVENT_MAP_DESTROY_BLOCK, Ref<OrientedBlock>(this));
}

void OrientedBlock::OnRefreshBlock()
{
	orientation = OrientationOf(blockMap->GetBlockStateFor(x, y, depth, actAsEmptyBlock));
	if (Centre_Alone)
		Centre_Alone->Refresh();
}

std::vector<Ref<BlockSet>> OrientedBlock::GetBlockSetsAsArray() const
{
	return Centre_Alone ? std::vector{Centre_Alone} : std::vector<Ref<BlockSet>>();
}

void OrientedBlock::SetVariant(int variant)
{
	for (const Ref<BlockSet> &set : GetBlockSetsAsArray())
		set->SetIndex(variant);
}

void OrientedBlock::RandomiseVariant()
{
	for (const Ref<BlockSet> &set : GetBlockSetsAsArray())
		set->RandomiseVariant();
	BindChildrenToBlock();
}

void OrientedBlock::CycleBlockVariation(int direction)
{
	for (const Ref<BlockSet> &set : GetBlockSetsAsArray()) {
		set->CycleIndex(direction);
		set->Show();
	}
	BindChildrenToBlock();
}

Ref<BlockSet> OrientedBlock::GetDefaultSet()
{
	for (const Ref<BlockSet> &set : GetBlockSetsAsArray())
		if (set->IsDefault())
			return set;
	if (Centre_Alone)
		Centre_Alone->SetIsDefault(true);
	return Centre_Alone;
}

void OrientedBlock::ClearDefault()
{
	for (const Ref<BlockSet> &set : GetBlockSetsAsArray())
		set->SetIsDefault(false);
}

void OrientedBlock::Editor_AddToBlockSet(const Ref<Object> &variant)
{
	if (const Ref<BlockSet> set = GetDefaultSet())
		set->Editor_AddToBlockSet(variant);
}

Ref<Object> OrientedBlock::Editor_RemoveFromBlockSet(const Ref<Object> &variant)
{
	const Ref<BlockSet> set = GetDefaultSet();
	const Ref<Object> removed = set ? set->Editor_RemoveFromBlockSet(variant) : nullptr;
	if (set && !set->HasBlocks())
		set->SetIsDefault(false);
	return removed;
}

void OrientedBlock::PreRandomiseBlockOrientations()
{
	for (const Ref<BlockSet> &set : GetBlockSetsAsArray())
		set->RandomiseIndex();
}

void OrientedBlock::SetOffset(Vec3 rotation)
{
	for (const Ref<BlockSet> &set : GetBlockSetsAsArray())
		set->SetRotation(rotation);
}

void OrientedBlock::Hide()
{
	for (const Ref<BlockSet> &set : GetBlockSetsAsArray())
		set->Hide();
}

Ref<QuilletMapBoundObject> OrientedBlock::Shown() const
{
	const Ref<Object> shown = Centre_Alone ? Centre_Alone->currentObject : nullptr;
	return shown ? shown->Get<QuilletMapBoundObject>() : nullptr;
}

void OrientedBlock::ObjectEnteredBlock(QuilletMapBoundObject &object)
{
	if (Ref<QuilletMapBoundObject> shown = Shown())
		shown->OnObjectEnterBlock(*this, object);
}

void OrientedBlock::ObjectExitedBlock(QuilletMapBoundObject &object)
{
	if (Ref<QuilletMapBoundObject> shown = Shown())
		shown->OnObjectExitBlock(*this, object);
}
