#include "elements/DevourBlock.h"

#include "board/BoardHints.h"
#include "board/BoardMoment.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "core/NumberLists.h"
#include "elements/BlockGains.h"
#include "elements/DevourMeal.h"
#include "elements/FlyingBlock.h"
#include "elements/LandscapeProgress.h"
#include "elements/ManualAction.h"
#include "elements/TimerDisappear.h"
#include "engine/Object.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/TaskReports.h"
#include "garden/rules/Search.h"

#include <algorithm>

DESCRIBE(DevourBlock)

namespace {
constexpr float HintInterval = 2;
// Seconds that the food flies: when it was dropped on this block, and when it was called from elsewhere.
constexpr float FromHand = 0.25f, FromAfar = 0.35f;
}

void DevourBlock::Init()
{
	LandscapeProgress::AddTo(GetObject(), ElementId());
	if (Row().mDevourHint <= 0)
		return;
	CreateHint(Row().mDevourHint, eOM_Devour);
	CheckDevourHint();
	CallEvery<&DevourBlock::CheckDevourHint>(HintInterval, HintInterval);
}

void DevourBlock::CheckDevourHint()
{
	if (m_Hint)
		m_Hint->SetActive(bool(FindDevourBlock()));
}

// The nearest food on open land; null when this block is full.
Ref<Object> DevourBlock::FindDevourBlock() const
{
	const Board &board = TileMapEditorManager::instance->GetMap()->board;
	const int wanted = Row().mDevourHint;
	if (wanted <= 0 || !DevourMeal::Of(ElementId(), wanted).element)
		return nullptr;
	std::vector<Cell> cells = CellsOf(board, wanted);
	std::erase_if(cells, [&](Cell cell) { return !board.CanPickUp(board.At(cell)); });
	const auto nearest =
		std::ranges::min_element(cells, {}, [&](Cell cell) { return SquareOfWay(cell, Self().area.anchor); });
	return nearest == cells.end() ? nullptr : TileMapEditorManager::instance->Elements()->GetBlock(*nearest);
}

Ref<Object> DevourBlock::FoodInBubble() const
{
	return m_Hint && m_Hint->IsActive() ? m_Hint->Find("bg_resource_on/ui/point") : nullptr;
}

void DevourBlock::CallFood()
{
	if (const Ref<Object> food = FindDevourBlock())
		FlyingBlock::CreateFlyBlock(*food, GetObject(), FromAfar);
}

bool DevourBlock::OnClickTrigger()
{
	if (!GetObject().Get<ManualAction>() && !GetObject().Get<TimerDisappear>())
		CallFood();
	return false;
}

void DevourBlock::CameraMoveToDevourBlock() const
{
	if (const Ref<Object> food = FindDevourBlock())
		BoardHints::GetInstance().PointAt(*food);
}

bool DevourBlock::TakeBlock(Object &dropped)
{
	return DevourMeal::IsWanted(ElementId(), TileMapEdit::GetBlockId(dropped)) &&
		   FlyingBlock::CreateFlyBlock(dropped, GetObject(), FromHand);
}

// The meal may turn this block into another element. Then the block is gone before the function ends.
bool DevourBlock::OnDevourBlock(int element)
{
	const int before = ElementId();
	const DevourMeal meal = DevourMeal::Of(before, element);
	if (!meal.element)
		return false;
	const QVGame::ElementItem &food = ElementFactory::GetInstance().KindItem(element);
	QVAudioSgl::GetInstance().PlayUISoundEffect(food.mSFX_Devour);
	if (meal.isAtEnd)
		GiveProperty(food.mAddPoint2Property);
	if (OpenMap::IsInstanceGame() && before <= elementId::Step && meal.gained > 0)
		GainProperty(eP_InstanceTask, meal.gained, boardView::MiddleOf(GetObject()));
	const Ref<Object> block = Become(meal.element, meal.points);
	onBoardMoment.Raise(BoardMoment::Dropped);
	if (const auto progress = block ? block->GetBelow<LandscapeProgress>() : nullptr; progress && meal.gained > 0)
		progress->BlockDevourEvent({block, before, TileMapEdit::GetBlockId(*block), meal.gained});
	return true;
}

// Turns the block into this element, with these points. If only the points change, the block stays the same.
Ref<Object> DevourBlock::Become(int element, int points)
{
	if (element != elementId::KindOf(ElementId())) {
		TaskReports::playerArchiveAdd(ElementFactory::GetInstance().KindItem(element).mCombineArchiveType);
		const Ref<Object> block = FinishBlock(element, points);
		PlayCombineEffect(block);
		return block;
	}
	SetCount(points);
	return GetObject();
}

// Gives the player a counter that the table names: "1#30#1" is one flower.
void DevourBlock::GiveProperty(const std::string &property) const
{
	const std::vector<int> numbers = Global::SplitToIntArray(property, '#');
	if (numbers.size() != 3 || numbers[0] != 1)
		return;
	if (const Currency *currency = Currency::Of(numbers[1]); currency && currency->Has(Currency::ByMeal))
		GainProperty(currency->counter, numbers[2], boardView::MiddleOf(GetObject()));
}
