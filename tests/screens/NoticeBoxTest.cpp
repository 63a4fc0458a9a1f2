#include "board/TileMapEdit.h"
#include "core/GlobalEventManager.h"
#include "screens/home/NoticeBoxScript.h"
#include "support/HomeGame.h"
#include "support/ScreenTest.h"

TEST_F(ScreenTest, ANewElementIsExplainedAndTheDoorsComeBack)
{
	const std::string doors = "UILoginRoot/Panel/Container/BottomRight";
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_FOUND_NEW_BLOCK, 606);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_BLOCK_MOVED, {});
	player.Pass(20.5f); // first the player plays for a while
	EXPECT_EQ(player.Read("NoticeBoxPanel/Root/Frame/Title"), "Your first fruit tree!");
	EXPECT_FALSE(player.Sees(doors));
	Save("notice");
	player.Click("NoticeBoxPanel/Root/Frame/Close");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("NoticeBoxPanel"));
	EXPECT_TRUE(player.Sees(doors));
}

class NoticeInTheGarden : public HomeGame {
protected:
	NoticeInTheGarden() { seesWindows = true; }
};

TEST_F(NoticeInTheGarden, WhoeverHasHarvestedHisTreeIsOnlyToldOfTheCottage)
{
	constexpr int FruitTree = 606, Cottage = 645;
	LayOut({{{34, 21}, FruitTree}, {{36, 21}, Cottage}});
	player.Pass(2);
	player.Click(PlaceOf({34, 21}));
	player.Pass(1);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_BLOCK_MOVED, {});
	ASSERT_TRUE(player.PassUntil([this] { return player.Sees("NoticeBoxPanel"); }));
	EXPECT_EQ(player.Read("NoticeBoxPanel"), "Your first cottage!");
}
