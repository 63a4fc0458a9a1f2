#include "tilemap/OrientedBlock.h"

#include "core/GlobalEventManager.h"

DESCRIBE(OrientedBlock, m_blockID, m_blockSizeX, m_blockSizeY, Centre_Alone, m_RequireTreatPoint, m_UnlockLevel,
	m_UnlockRequireMagicStick, m_UnlockBlockId)

void OrientedBlock::OnDestroyed()
{
	auto events = GlobalEventManager::GetInstanceWithoutCreate();
	if (mPiece && events)
		events->SetEvent(EVENT_MAP_DESTROY_BLOCK, Ref<OrientedBlock>(this));
}
