#include "board/TileMapEdit.h"
#include "support/HomeGame.h"

// While a window is open the line breaks, as after a sleep of the machine, and the board comes anew: the blocks and
// creatures that the window is about are others then.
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
	constexpr int Chest = 1800;
	LayOut({{place, Chest}});
	Open(PlaceOf(place), "ChestMessageBox");
	player.Click("ChestMessageBox/Root/Frame/Open");
	player.Pass(2);
	EXPECT_NE(At(place), Chest);
}
