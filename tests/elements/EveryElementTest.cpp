#include "board/BoardLife.h"
#include "config/AwardList.h"
#include "engine/Log.h"
#include "engine/input/Touches.h"
#include "engine/ui/WidgetTouch.h"
#include "garden/ElementFactory.h"
#include "garden/rules/Search.h"
#include "support/HomeGame.h"
#include "tilemap/BlockTemplates.h"
#include "windows/SampleTipsSgl.h"

#include <set>

// Whatever the tables say of an element, it answers a tap, and three become the next one. Whoever adds a row that does
// not work finds its number here.
class EveryElement : public HomeGame {
protected:
	EveryElement() : HomeGame(false, false, 20) {}

	// Puts down three of the element, two of which touch, and removes the workers, which would come in between. A
	// building that stands already is removed, too, as it is built only once.
	void Put(const ElementRule &rule)
	{
		TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Tuvo).lstTuvo.clear();
		const Ref<TileMapEdit> blocks = TileMapEditorManager::instance->Elements();
		for (Cell cell{0, first.y - 2}; cell.y < first.y + 8; cell.y++)
			for (cell.x = first.x - 2; cell.x < first.x + 7; cell.x++)
				if (board().At(cell))
					blocks->RemoveBlockAt(cell);
		for (const Cell &standing : CellsOf(board(), rule.next))
			blocks->RemoveBlockAt(standing);
		apart = first + Cell{0, rule.height + 1};
		for (const Cell &cell : {first, first + Cell{rule.width, 0}, apart})
			ASSERT_TRUE(blocks->CreateBlockAt(cell, element)) << element;
		if (const Ref<Object> block = blocks->GetBlock(first); !boardView::IsInView(block))
			LookAt(block); // the view has gone to land that heals
	}

	Vec2 MiddleOf(Cell anchor)
	{
		const Area &area = board().Find(board().At(anchor))->area;
		return (PlaceOf(anchor) + PlaceOf(anchor + Cell{area.width - 1, area.height - 1})) / 2.f;
	}

	// Closes what lies over the element, such as a box that waits for an answer.
	void CloseAll()
	{
		for (int tries = 0; tries < 5 && WidgetTouch(PlaceOf(first)).IsForWidgetsOnly(); tries++) {
			Input::BackKey(true);
			player.Pass(0.1f);
			Input::BackKey(false);
			player.Pass(0.4f);
		}
	}

	// Taps the element, and returns whether it says what it is. Tries this several times, as something that floats by
	// may catch the finger.
	bool SaysWhatItIs()
	{
		for (int tries = 0; tries < 10; tries++) {
			CloseAll();
			player.Click(MiddleOf(first));
			player.Pass(0.5f);
			if (player.Sees("SampleTips"))
				return true;
		}
		return false;
	}

	// Uses the element up with a tap, and returns what that adds to a counter.
	int GainOf(ePropId counter)
	{
		const int before = BoardCounters::GetInstance().Get(counter);
		for (int tries = 0; tries < 3 && At(first) == element; tries++) {
			CloseAll();
			player.Click(MiddleOf(first));
			player.Pass(0.5f);
		}
		return BoardCounters::GetInstance().Get(counter) - before;
	}

	bool Combines(const ElementRule &rule)
	{
		for (int tries = 0; tries < 3; tries++) {
			CloseAll();
			Put(rule);
			const int before = Count(rule.next);
			player.Drag(MiddleOf(apart), MiddleOf(first));
			player.Pass(0.8f);
			if (Count(rule.next) == before + 1)
				return true;
		}
		return false;
	}

	int Count(int wanted)
	{
		return std::ranges::count(
			board().Pieces(), wanted, [this](PieceId piece) { return board().Find(piece)->element; });
	}

	const Cell first{31, 18};
	Cell apart;
	int element = 0;
	std::set<std::string> troubles;
	const LogListener listener{[this](LogLevel level, std::string_view text) {
		if (level != LogLevel::Info)
			troubles.insert(std::to_string(element) + ": " + std::string(text));
	}};
};

TEST_F(EveryElement, AnswersATapAndCombines)
{
	std::set<int> all;
	for (const auto &[number, block] : *BlockTemplates::m_BlockSet)
		if (number >= elementId::FirstElement && ElementFactory::GetInstance().ElementItem(number))
			all.insert(number);
	element = *all.begin();
	LayOut({{first + Cell{2, 3}, element}});
	for (int number : all) {
		element = number;
		const ElementRule &rule = *board().RuleOf(number);
		Put(rule);
		SampleTipsSgl::Hidden();
		const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(number);
		const bool isWorker = row.mTuvoActionSpeed > 0; // workers walk away
		const std::vector<Award> gains = ReadAwardList(row.mClickEffect);
		const bool isForBoard = gains.size() == 1 && gains[0].type == 1 && Currency::Of(gains[0].id);
		const bool isMute = row.mOnClickDes.empty() && !isWorker &&
							!boardLife::AnswersTap(*TileMapEditorManager::instance->Elements()->GetBlock(first));
		if (isMute)
			EXPECT_TRUE(SaysWhatItIs()) << number << " does not say what it is";
		else if (isForBoard && row.mElementAfterClick < 0)
			EXPECT_EQ(GainOf(ePropId(gains[0].id)), gains[0].value) << number << " gives something else than it says";
		else
			player.Click(MiddleOf(first));
		player.Pass(0.5f);
		CloseAll();
		// Landscapes only grow, and workers come together above the board.
		if (!rule.canCombine || rule.next < 1 || !rule.isMovable || number >= elementId::Step || isWorker)
			continue;
		EXPECT_TRUE(Combines(rule)) << number << " does not become " << rule.next;
	}
	for (const std::string &trouble : troubles)
		ADD_FAILURE() << trouble;
}

TEST_F(EveryElement, SaysHowLongItTakesUntilThereIsSomethingToPick)
{
	constexpr int CherryTree = 1325;
	element = CherryTree;
	LayOut({{first + Cell{2, 3}, element}});
	Put(*board().RuleOf(element));
	EXPECT_TRUE(SaysWhatItIs());
}
