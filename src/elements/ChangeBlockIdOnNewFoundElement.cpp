#include "elements/ChangeBlockIdOnNewFoundElement.h"

#include "board/TileMapEditorManager.h"
#include "core/NumberLists.h"
#include "garden/rules/Search.h"
#include "model/ActivityManager.h"

DESCRIBE(ChangeBlockIdOnNewFoundElement)

void ChangeBlockIdOnNewFoundElement::Init(const std::string &param)
{
	const std::vector<int> elements = Global::SplitToIntArray(param, '#');
	if (elements.size() != 2)
		return;
	m_NewFoundBlockId = elements[0];
	m_ChangBlockId = elements[1];
	if (Row().mActivityAward > 0)
		BearMark("BuildActivityIcon", &ActivityManager::IsInBuildingActivityTime);
	Listen({EVENT_MAP_FOUND_NEW_BLOCK, Bind<&ChangeBlockIdOnNewFoundElement::HandleChangeBlockIdEvent>(this)});
	CallEvery<&ChangeBlockIdOnNewFoundElement::CheckChangeBlockId>(2, 2);
}

void ChangeBlockIdOnNewFoundElement::CheckChangeBlockId()
{
	const Board *board = TileMapEditorManager::instance->GetBoard();
	if (board && FindOpenOrIsotope(*board, m_NewFoundBlockId))
		ChangeTo(m_ChangBlockId);
}

void ChangeBlockIdOnNewFoundElement::HandleChangeBlockIdEvent(int found)
{
	if (found == m_NewFoundBlockId && m_NewFoundBlockId != 0)
		ChangeTo(m_ChangBlockId);
}
