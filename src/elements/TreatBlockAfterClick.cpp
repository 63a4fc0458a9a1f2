#include "elements/TreatBlockAfterClick.h"

#include "board/TileMapEditorManager.h"
#include "config/TextOf.h"
#include "elements/HealthBubble.h"
#include "engine/Object.h"
#include "garden/TaskReports.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(TreatBlockAfterClick)

bool TreatBlockAfterClick::OnClickTrigger()
{
	constexpr int HealingTask = 121; // a task of the day
	constexpr int AllIsWell = 61151; // a text
	if (!TileMapEditorManager::instance->GetBoard()->GetLand().NextSick()) {
		SampleTipsSgl::Open(TextOf(AllIsWell));
		return false;
	}
	HealthBubble::Send(GetObject().Position(), Row().mHealthPoint);
	HealthBubble::ShowTarget();
	TaskReports::playerDayTaskAdd(HealingTask, 1);
	return true;
}
