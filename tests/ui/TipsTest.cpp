#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/ui/Widget.h"
#include "support/ScreenTest.h"
#include "ui/InfoShowSgl.h"
#include "ui/TileMapSampleTipsSgl.h"
#include "ui/UINormalTips.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"
#include "windows/enFuncName.h"

// Short notices, notes beside something, and the sign that the game waits for its server.
class TipsTest : public ScreenTest {
protected:
	float DimnessOfWait() { return player.Find("NetTips/Root/Tips/Shade").Get<Widget>()->Alpha(); }
};

TEST_F(TipsTest, AShortNoticeGivesWayToTheNextAndGoesAfterItsTime)
{
	SampleTipsSgl::Open("first");
	player.Pass(1);
	SampleTipsSgl::Open(
		"It did not work, and this takes more than one line to say, as some of the server's answers do.",
		TipsType::Warn);
	player.Pass(2.5f);
	Save("toast_en");
	EXPECT_EQ(player.Read("SampleTips/Context").substr(0, 6), "It did");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("SampleTips"));
	SampleTipsSgl::OpenGoodNews("购买成功！新的东西已经放进你的背包，随时可以拿到花园里去用，记得先给它留出一块空地。");
	Save("toast_zh");
	SampleTipsSgl::Hidden();
	SampleTipsSgl::OpenGoodNews("fourth");
	player.Pass(0.1f);
	EXPECT_EQ(player.Read("SampleTips/Context"), "fourth") << "also in the frame in which the last one went";

	player.Pass(3);
	const Ref<Object> screen = player.Find("UILoginRoot");
	SampleTipsSgl::Open("fifth", TipsType::Normal, 3, "", screen);
	SampleTipsSgl::Open("sixth");
	EXPECT_EQ(player.Find("SampleTips").Parent(), screen) << "until it goes";
	player.Pass(3.1f);
	SampleTipsSgl::Open("seventh");
	EXPECT_NE(player.Find("SampleTips").Parent(), screen);
}

TEST_F(TipsTest, ANoticeMayStayUntilItIsClosed)
{
	UINormalTipsSgl::Open("first");
	UINormalTipsSgl::Open("This stays here until you have read it, however long that takes.");
	Save("tips");
	EXPECT_EQ(UIRootCacheManager::GetInstance().Peek()->mFunc, enFuncName_Tips);
	ExpectTidy(player.Find("Tips/Root/Frame"), "the notice");
	player.Click("Tips/Root/Frame/Close");
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees("Tips"));
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek());
}

TEST_F(TipsTest, ANoticeOverTheBoardKeepsItsTimeWhateverItSays)
{
	TileMapSampleTipsSgl::Open("Three <603> become one <604>, and five become two of them: patience pays!");
	player.Pass(1);
	Save("board_toast_en");
	TileMapSampleTipsSgl::Open("三个<603>会变成一个<604>，五个会变成两个：耐心总有回报！再多等一会儿，就会有更多。");
	Save("board_toast_zh");
	TileMapSampleTipsSgl::Open("<603> needs more room");
	player.Pass(1.2f);
	EXPECT_EQ(player.Read("TileMapSampleTips/Context/Rows"), " needs more room");
	player.Pass(0.3f);
	EXPECT_FALSE(player.Sees("TileMapSampleTips"));

	TileMapSampleTipsSgl::Open("<603> needs more room");
	SampleTipsSgl::Open("It has the same place.");
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees("TileMapSampleTips"));
	TileMapSampleTipsSgl::Open("So has this.");
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees("SampleTips"));
}

TEST_F(TipsTest, AWaitForTheServerIsSeenOnlyAfterAWhile)
{
	UINetTipsSgl::Show();
	player.Pass(0.4f);
	EXPECT_LT(DimnessOfWait(), 0.02f) << "a quick answer comes before anything is seen";
	EXPECT_THROW(player.Click("UILoginRoot/Panel/Container/TopRight/SpriteSetting"), std::exception);
	player.Pass(0.6f);
	EXPECT_NEAR(DimnessOfWait(), 0.5f, 0.1f);
	UINetTipsSgl::Show();
	EXPECT_NEAR(DimnessOfWait(), 0.5f, 0.1f) << "waiting for two answers does not begin anew";
	player.Pass(1);
	Save("wait");

	UINetTipsSgl::Hidden();
	EXPECT_FALSE(player.Sees("NetTips"));
	UINetTipsSgl::Hidden();
	UINetTipsSgl::Show(false);
	player.Pass(2);
	EXPECT_FALSE(player.Sees("NetTips/Root/Tips"));
	UINetTipsSgl::Hidden();

	UINetTipsSgl::Show();
	player.Pass(20);
	UINetTipsSgl::Show(); // the game waits for something else
	player.Pass(20);
	EXPECT_TRUE(player.Sees("NetTips"));
	player.Pass(11);
	EXPECT_FALSE(player.Sees("NetTips")) << "the answer never comes, and the player goes on";
	EXPECT_TRUE(player.Sees("SampleTips")) << "he is told";

	// Between two scenes there is no screen on which the sign could show.
	std::string troubles;
	const LogListener listener{[&](LogLevel, std::string_view text) { troubles += text; }};
	DestroyNow(player.Find("UIRootCache"));
	UINetTipsSgl::Show();
	EXPECT_EQ(troubles, "");
}

TEST_F(TipsTest, ANoteStandsBesideWhatItExplainsAndOnTheScreen)
{
	const Object &button = player.Find("UILoginRoot/Panel/Container/TopRight/SpriteSetting");
	InfoShowSgl::Open("Here you choose the language, sign in, and switch the music off.", button.Position());
	Save("note");
	const Object &frame = player.Find("InfoShow/Root/Label/Bg");
	const float halfWidth = frame.Get<Widget>()->Width() / 2;
	EXPECT_NEAR(frame.ToWorld({halfWidth, 0, 0}).x, 568 / 320.f, 1e-3f) << "the button is near the edge";
	player.Click(Vec2(300, 300));
	EXPECT_FALSE(player.Sees("InfoShow"));

	InfoShowSgl::Open("It goes by itself.", button.Position(), 2);
	player.Pass(1);
	InfoShowSgl::Open("It does not, after all.", Vec3(0));
	player.Pass(2);
	EXPECT_TRUE(player.Sees("InfoShow"));
}

TEST_F(TipsTest, OnANarrowScreenEverythingIsSmaller)
{
	ThisDevice().SetScreenSize({800, 600});
	SampleTipsSgl::Open("Nothing lies outside.");
	Save("narrow");
	EXPECT_LT(player.PlaceOf("UILoginRoot/Panel/Container/TopRight/SpriteSetting").x, 780);
	EXPECT_NEAR(player.Find("SampleTips").WorldScale().x, 2 / 852.f, 1e-5f);
	ThisDevice().SetScreenSize({1136, 640});
}
