#include "elements/TimerOutputElement.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "engine/Object.h"
#include "garden/PlayerMap.h"

DESCRIBE(TimerOutputElement)

void TimerOutputElement::Init()
{
	m_OutputElements = ReadWeightedGroups(Row().mElementAutoOutput);
	const Cell cell = Self().area.anchor;
	m_Progress = TileMapEditorManager::instance->GetMap()->timers.CreateProgress(
		Row().mElementAutoOutputTimer * 0.001f, cell.x, cell.y, Progress::TimedOutput);
}

void TimerOutputElement::OnFrame()
{
	if (!m_Progress || !m_Progress->IsEnd() || IsDragged())
		return;
	for (int element : DrawGroup(m_OutputElements))
		if (element > 0)
			TileMapEditorManager::instance->Elements()->CreateBlockAround3X3(element, GetObject());
}
