#include "elements/ChangeBlockId.h"

#include "garden/ElementFactory.h"

DESCRIBE(ChangeBlockId)

void ChangeBlockId::Init(int changeId)
{
	m_ChangBlockId = changeId;
	Listen({EVENT_NOTIFY_BLOCK_CHANGE, Bind<&ChangeBlockId::HandleChangeBlockIdEvent>(this)});
}

void ChangeBlockId::HandleChangeBlockIdEvent(int combined)
{
	const int type = ElementFactory::GetInstance().KindItem(combined).mTypeId;
	if (type > 0 && type == Row().mTypeId)
		ChangeTo(m_ChangBlockId);
}
