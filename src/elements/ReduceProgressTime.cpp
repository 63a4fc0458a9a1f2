#include "elements/ReduceProgressTime.h"

#include "board/BlockProgress.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "garden/rules/ElementId.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

DESCRIBE(ReduceProgressTime)

void ReduceProgressTime::Init()
{
	const int most = Row().mReduceProgressTime, carried = Count();
	m_LeftTime = carried > 0 ? carried : most;
	const Ref<BlockProgress> bar = BlockProgress::AddTo(GetObject());
	bar->ShowTime(BlockProgress::Bar);
	bar->SetDisplay(m_LeftTime, most);
}

int ReduceProgressTime::GetLogicBlockId() const
{
	return elementId::KindOf(ElementId()) + m_LeftTime;
}

void ReduceProgressTime::ComeBack(int helper, int spent, Cell work)
{
	const int rest = elementId::CountOf(helper) - spent;
	if (rest > 0)
		TileMapEditorManager::instance->Elements()->CreateBlockNear(work, elementId::KindOf(helper) + rest);
}

void ReduceProgressTime::HandleMapClickBlockEvent(const Ref<Object> &block)
{
	if (IsSelf(block))
		OpenWindow(enFuncName_FenroRedWorker, {m_LeftTime, Row().mReduceProgressTime});
}
