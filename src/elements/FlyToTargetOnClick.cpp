#include "elements/FlyToTargetOnClick.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "elements/FlyingBlock.h"
#include "engine/Object.h"
#include "garden/rules/Search.h"

DESCRIBE(FlyToTargetOnClick)

Ref<Object> FlyToTargetOnClick::FindTarget() const
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	for (int element : Global::SplitToIntArray(Row().mTargetBlockIds, '#'))
		if (const Ref<Object> target = manager->Elements()->BlockOf(FindOpen(*manager->GetBoard(), element)))
			return target;
	return nullptr;
}

// The target decides what becomes of the block, so no after-click step follows.
bool FlyToTargetOnClick::OnClickTrigger()
{
	constexpr float FlightTime = 0.35f;
	if (const Ref<Object> target = FindTarget()) {
		FlyingBlock::CreateFlyBlock(GetObject(), *target, FlightTime);
		GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, target);
	}
	return false;
}
