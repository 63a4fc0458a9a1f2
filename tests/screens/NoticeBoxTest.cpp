#include "board/TileMapEdit.h"
#include "core/GlobalEventManager.h"
#include "support/ScreenTest.h"

TEST_F(ScreenTest, ANewElementIsExplainedAndTheDoorsComeBack)
{
	const std::string doors = "UILoginRoot/Panel/Container/BottomRight";
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_FOUND_NEW_BLOCK, 606);
	player.Pass(1);
	EXPECT_FALSE(player.Sees("NoticeBoxPanel")) << "first one looks at it";
	player.Pass(1);
	EXPECT_EQ(player.Read("NoticeBoxPanel/Root/Frame/Title"), "Your first fruit tree!");
	EXPECT_FALSE(player.Sees(doors));
	Save("notice");
	player.Click("NoticeBoxPanel/Root/Frame/Close");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("NoticeBoxPanel"));
	EXPECT_TRUE(player.Sees(doors));
}
