#include "elements/Bubble.h"

#include "core/Effects.h"
#include "engine/World.h"
#include "engine/ui/WidgetTouch.h"

#include <algorithm>

DESCRIBE(Bubble, SaveBubble, CheckMapSpace, ReleaseBubble)

void Bubble::Init(const Record &record)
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
	mRecord.Follow(GetObject().LocalPosition());
	mRecord.Change();
}

// Always true: elements without room on the map stay in the bubble.
bool Bubble::CheckMapSpace()
{
	m_bClicked = false;
	return true;
}

void Bubble::Burst()
{
	WidgetTouch::AskAnew(); // a second click must not collect a coin behind the bubble
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	Effects::PlayParticle("effect_hecheng", manager->GetObject(), GetObject().Position(), 1);
	std::erase_if(manager->GetMap()->Change(SaveMapFlags::Bubble).lstBubble,
		[this](const auto &record) { return mRecord == record; });
	Destroy(GetObject());
}
