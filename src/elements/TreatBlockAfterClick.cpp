#include "elements/TreatBlockAfterClick.h"

#include "board/TileMapEditorManager.h"
#include "engine/Object.h"

DESCRIBE(TreatBlockAfterClick)

bool TreatBlockAfterClick::OnClickTrigger()
{
	constexpr int HealingTask = 121; // of the day
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	if (!board->FindTreatTarget())
		return false;
	board->CreateTreatBubble(GetObject().Position(), Row().mHealthPoint);
	TileMapEditorManager::playerDayTaskAdd(HealingTask, 1);
	return true;
}
