#include "elements/ReduceProgressTime.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "board/rules/ElementId.h"
#include "elements/BlockProgress.h"
#include "ui/Windows.h"
#include "ui/enFuncName.h"

DESCRIBE(ReduceProgressTime)

void ReduceProgressTime::Init()
{
	const int most = Row().mReduceProgressTime, carried = elementId::CountOf(ElementId());
	m_LeftTime = carried > 0 ? carried : most;
	const Ref<BlockProgress> bar = BlockProgress::AddTo(GetObject());
	bar->ShowTime(BlockProgress::Bar);
	bar->SetDisplay(most - m_LeftTime, most); // it shrinks as the time is spent
}

void ReduceProgressTime::Help(int seconds, Cell work)
{
	const int rest = m_LeftTime - seconds, kind = elementId::KindOf(ElementId());
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	manager->Elements()->RemoveBlockImmediate(GetObject());
	manager->SaveMap(SaveMapFlags::TileLayer1);
	if (rest > 0)
		manager->Elements()->CreateBlockNear(work, kind + rest);
}

void ReduceProgressTime::HandleMapClickBlockEvent(int, const Value &block)
{
	if (IsSelf(block))
		OpenWindow(enFuncName_FenroRedWorker, {m_LeftTime, Row().mReduceProgressTime});
}
