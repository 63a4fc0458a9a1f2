#include "elements/TimerOutputElement.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "engine/Object.h"

DESCRIBE(TimerOutputElement)

void TimerOutputElement::Init()
{
	m_OutputElements = ReadWeightedGroups(Row().mElementAutoOutput);
	m_Progress = CountDown(Row().mElementAutoOutputTimer * 0.001f, Progress::TimedOutput);
}

void TimerOutputElement::OnFrame()
{
	if (!m_Progress || !m_Progress->IsEnd() || IsDragged())
		return;
	for (int element : DrawGroup(m_OutputElements))
		if (element > 0)
			TileMapEditorManager::instance->Elements()->CreateBlockAround3X3(element, GetObject());
}
