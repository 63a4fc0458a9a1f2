#include "tilemap/OrientedBlock.h"

#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "tilemap/BlockMap.h"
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
		Centre_Alone->Show();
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
