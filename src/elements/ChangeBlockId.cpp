#include "elements/ChangeBlockId.h"

#include "core/GlobalEventManager.h"
#include "elements/ElementFactory.h"

DESCRIBE(ChangeBlockId)

void ChangeBlockId::OnCreated()
{
	ElementOperation::OnCreated();
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_NOTIFY_BLOCK_CHANGE, Bind<&ChangeBlockId::HandleChangeBlockIdEvent>(this));
}

void ChangeBlockId::OnDestroyed()
{
	ElementOperation::OnDestroyed();
	if (auto events = GlobalEventManager::GetInstanceWithoutCreate())
		events->UnSubscribeEvent(EVENT_NOTIFY_BLOCK_CHANGE, Bind<&ChangeBlockId::HandleChangeBlockIdEvent>(this));
}

void ChangeBlockId::HandleChangeBlockIdEvent(int, const Value &combined)
{
	const int type = ElementFactory::GetInstance().KindItem(combined.Int()).mTypeId;
	if (type > 0 && type == Row().mTypeId)
		ChangeTo(m_ChangBlockId);
}
