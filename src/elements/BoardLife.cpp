#include "board/BoardLife.h"

#include "board/TileMapEdit.h"
#include "elements/BlockGains.h"
#include "elements/CombineReport.h"
#include "elements/ElementOperation.h"
#include "elements/FreeLayer.h"
#include "elements/OutputElementOnClick.h"
#include "elements/TimerOutputClickableEvent.h"
#include "elements/TuvoLayer.h"
#include "garden/ElementFactory.h"

#include <algorithm>

bool boardLife::TakeBlock(Object &taker, Object &block)
{
	for (const Ref<ElementOperation> &operation : taker.GetAllBelow<ElementOperation>())
		if (operation->TakeBlock(block))
			return true;
	return false;
}

bool boardLife::AnswersTap(const Object &block)
{
	return std::ranges::any_of(block.GetAllBelow<ElementOperation>(), &ElementOperation::AnswersTap,
		[](const Ref<ElementOperation> &operation) -> const ElementOperation & { return *operation; });
}

bool boardLife::IsBusyAbove(const Object &block)
{
	return block.Get<OutputElementOnClick>() || block.GetBelow<TimerOutputClickableEvent>();
}

void boardLife::Keep(int element, Vec3 place)
{
	FreeLayer::GetInstance().Keep(element, place);
}

bool boardLife::BecomesWorker(int element, Vec3 place)
{
	return TuvoLayer::GetInstance().CheckModifyPetElementId(element, place);
}

void boardLife::HandleCombine(int element, const Board::Outcome &outcome, Vec3 place)
{
	ReportCombine(element, outcome, place);
	TuvoLayer::GetInstance().HatchTuvos(element, outcome.results, place);
}

void boardLife::HandleMade(const Object &block, Vec3 place)
{
	AddExpOrGold(block);
	BuildFinishExtraAward(ElementFactory::GetInstance().KindItem(TileMapEdit::GetBlockId(block)).mNextAdd, place);
}
