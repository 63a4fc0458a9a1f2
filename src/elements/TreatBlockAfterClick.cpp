#include "elements/TreatBlockAfterClick.h"

#include "board/TileMapEditorManager.h"
#include "elements/HealthBubble.h"
#include "engine/Object.h"
#include "garden/TaskReports.h"

DESCRIBE(TreatBlockAfterClick)

bool TreatBlockAfterClick::OnClickTrigger()
{
	constexpr int HealingTask = 121; // of the day
	if (!TileMapEditorManager::instance->GetBoard()->GetLand().NextSick())
		return false;
	HealthBubble::Send(GetObject().Position(), Row().mHealthPoint);
	TaskReports::playerDayTaskAdd(HealingTask, 1);
	return true;
}
