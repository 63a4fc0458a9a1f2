#include "elements/TimerOutputClickableEvent.h"

#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "tilemap/OrientedBlock.h"

DESCRIBE(TimerOutputClickableEvent, Trigger)

void TimerOutputClickableEvent::Trigger()
{
	if (Ref<OrientedBlock> block = GetObject().GetAbove<OrientedBlock>())
		GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_CLICK_BLOCK, Ref<Object>(block->GetObject()));
}
