#include "elements/AutoClick.h"

#include "core/GlobalEventManager.h"
#include "engine/Object.h"

DESCRIBE(AutoClick)

void AutoClick::OnStart()
{
	CallLater<&AutoClick::Trigger>(0.5f);
}

void AutoClick::Trigger()
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_CLICK_BLOCK, GetObject());
}
