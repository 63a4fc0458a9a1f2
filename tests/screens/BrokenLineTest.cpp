#include "board/TileMapEdit.h"
#include "elements/CostDiamondBubble.h"
#include "garden/BoardCounters.h"
#include "support/HomeGame.h"

// While a window is open the connection breaks, as after a sleep of the machine, and the board is loaded again: the
// blocks and creatures that the window is about are new objects then.
class BrokenLine : public HomeGame {
protected:
	BrokenLine() { seesWindows = true; }

	void Open(Vec2 place, const std::string &window)
	{
		player.Pass(0.5f);
		UIRootCacheManager::DoClear();
		player.Pass(0.5f);
		player.Click(place);
		ASSERT_TRUE(player.PassUntil([&] { return player.Sees(window); }, 3));
		const std::weak_ptr<PlayerMap> last = OpenMap::Get();
		server->CutConnections();
		ASSERT_TRUE(player.PassUntil([&] { return OpenMap::Get() != last.lock() && BoardStands(); }));
		player.Pass(1);
	}

	const Cell place{34, 21};
};

TEST_F(BrokenLine, AChestThatHeLooksIntoCanStillBeOpened)
{
	for (const auto &[chest, window, button] :
		{std::tuple(1800, "ChestMessageBox", "/Root/Frame/Open"), {1212, "MessageBox", "/Root/Frame/Middle"}}) {
		LayOut({{place, chest}});
		Open(PlaceOf(place), window);
		player.Click(std::string(window) + button);
		player.Pass(2);
		EXPECT_NE(At(place), chest);
	}
}

TEST_F(BrokenLine, ABonusThatHeIsOfferedCanStillBeBought)
{
	constexpr int Tree = 606, Price = 2;
	CostDiamondBubble::Create(Tree, boardView::Middle());
	player.Pass(2);
	const auto bubble = [] { return FindAny<CostDiamondBubble>(); };
	const Vec3 there = bubble()->GetObject().Position();
	Open(Vec2(TileMapEditorManager::instance->EditCamera()->WorldToScreen(there)), "FenroElementBuy");
	const int before = BoardCounters::GetInstance().Get(eP_Diamond);
	player.Click("FenroElementBuy/Root/Frame/Pay");
	player.Pass(1);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Diamond), before - Price);
	EXPECT_FALSE(bubble());
	EXPECT_FALSE(player.Sees("FenroElementBuy"));
}

TEST_F(BrokenLine, AShipThatRestsIsNotSaidToBeReady)
{
	constexpr int Ship = 111600007;
	LayOut({{place, Ship}});
	BoardCounters::GetInstance().Set(eP_Energy, 100);
	player.Pass(3);
	player.Click(PlaceOf(place));
	player.Pass(1);
	player.Click("TileMapEdit/34_21/BlockProsess/Root/TipUI/Btn");
	player.Pass(2);
	Open(PlaceOf(place), "FenroLandscapeLevel");
	EXPECT_FALSE(player.Sees("FenroLandscapeLevel"));
}
