#include "elements/Bubble.h"

#include "board/TileMapEditorManager.h"
#include "core/Effects.h"
#include "engine/World.h"
#include "garden/PlayerMap.h"
#include "records/gs_board.h"

#include <algorithm>

DESCRIBE(Bubble, SaveBubble, CheckMapSpace, ReleaseBubble)

void Bubble::Init(const RecordRef<GSProto::stBubble> &record)
{
	mRecord = record;
	m_UID = record->iUID;
	m_BlockId = record->iBlockID;
}

void Bubble::SetOnDrag(bool isOnDrag)
{
	ActorAI::SetOnDrag(isOnDrag);
	if (!isOnDrag)
		SaveBubble();
}

void Bubble::SaveBubble()
{
	const Vec3 place = GetObject().LocalPosition();
	mRecord->fPosX = place.x;
	mRecord->fPosZ = place.z;
	TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Bubble);
}

// What does not fit stays inside.
bool Bubble::CheckMapSpace()
{
	m_bClicked = false;
	return true;
}

void Bubble::Burst()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	Effects::PlayParticle("effect_hecheng", manager->GetObject(), GetObject().Position(), 1);
	std::erase(manager->GetMap()->Change(SaveMapFlags::Bubble).lstBubble, mRecord);
	Destroy(GetObject());
}
