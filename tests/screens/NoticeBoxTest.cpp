#include "core/GlobalEventManager.h"
#include "support/ScreenTest.h"
#include "windows/UIRootCacheManager.h"

TEST_F(ScreenTest, ANewElementIsExplainedBesideTheBoard)
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_FOUND_NEW_BLOCK, 606);
	player.Pass(1);
	EXPECT_EQ(player.Read("NoticeBoxPanel/Root/Frame/Title"), "Your first fruit tree!");
	EXPECT_FALSE(UIRootCacheManager::GetInstance().IsWindowOpen()) << "he plays on";
	Save("notice");
	ExpectTidy(player.Find("NoticeBoxPanel/Root/Frame"), "in English");
	player.Click("NoticeBoxPanel/Root/Frame/Title");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("NoticeBoxPanel"));

	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_FOUND_NEW_BLOCK, 606);
	player.Pass(5);
	EXPECT_TRUE(player.Sees("NoticeBoxPanel"));
	player.Pass(4);
	EXPECT_FALSE(player.Sees("NoticeBoxPanel")) << "it closes by itself";
}
