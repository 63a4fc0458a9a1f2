#include "engine/Device.h"
#include "garden/BoardCounters.h"
#include "login/LoginManager.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"
#include "model/OwnedItems.h"
#include "screens/economy/CoinInfoPanelSgl.h"
#include "screens/home/UILogin.h"
#include "support/ScreenTest.h"

// Tests of whether the player has enough of something, and of what a panel says when not.
class ItemPanelTest : public ScreenTest {
protected:
	static constexpr int Gold = 1007, Energy = 1049, MagicSticks = 1051;
};

TEST_F(ItemPanelTest, WhoHasTooLittleIsToldWhereToGetMore)
{
	EXPECT_FALSE(OwnedItems::isEnoughItem(Gold, 0)) << "nobody has signed in";
	GameManager::GetInstance().CreateActorFromNet();
	OwnProfile()->mGold = 9999; // the server's figure is older than the board's
	OwnProfile()->mGoldMax = 1000;
	BoardCounters::GetInstance().SetFromServer(eP_Gold, 350);
	BoardCounters::GetInstance().SetFromServer(eP_Energy, 20);

	EXPECT_TRUE(OwnedItems::isEnoughItem(Energy, 20, true));
	EXPECT_TRUE(OwnedItems::isEnoughMaterials("2#1007#200#2#1007#150"));
	EXPECT_FALSE(OwnedItems::isEnoughMaterials("2#1007#200#2#1007#151")) << "equal things add up";
	EXPECT_FALSE(OwnedItems::isEnoughItem(1, 0)) << "there is no such thing";
	EXPECT_FALSE(player.Sees("CoinInfoPanel"));

	EXPECT_FALSE(OwnedItems::isEnoughItem(Gold, 351, true));
	Save("item");
	EXPECT_EQ(player.Read("CoinInfoPanel/Root/Frame/Count"), "350/1000");
	EXPECT_EQ(player.Read("CoinInfoPanel/Root/Frame/Title"), "Not enough gold");
	player.Click("CoinInfoPanel/Root/Frame/Close");
	EXPECT_FALSE(player.Sees("CoinInfoPanel"));

	CoinInfoPanelSgl::Open(MagicSticks);
	Save("sticks");
	EXPECT_EQ(player.Read("CoinInfoPanel/Root/Frame/Sources/Grid"), "Garden");
	player.Click("CoinInfoPanel/Root/Frame/Uses/Grid/Place");
	EXPECT_FALSE(player.Sees("CoinInfoPanel"));
	EXPECT_EQ(player.Read("SampleTips/Context"), "That land is not on this map.")
		<< "there is no board below this screen";
}

TEST_F(ItemPanelTest, AJumpThatWaitsEndsOnTheWayToTheStart)
{
	constexpr int settings = 35;
	CoinInfoPanel::AddJumpToFunction(settings);
	LoginManager::GetInstance().ReturnToLogo();
	CoinInfoPanel::ExecuteJumpToFunction();
	EXPECT_FALSE(player.Sees("FenroSetUp"));
	CoinInfoPanel::AddJumpToFunction(settings);
	CoinInfoPanel::ExecuteJumpToFunction();
	EXPECT_TRUE(player.Sees("FenroSetUp"));
}

TEST_F(ItemPanelTest, AFingerShowsTheDoorToTheOtherMaps)
{
	constexpr int otherMaps = 37;
	CoinInfoPanel::JumpToFunction(otherMaps);
	EXPECT_TRUE(player.Sees("FenroStaytuned")) << "there is no door yet";
	UILogin::GetInstance().SetUIState("BottomRight/NewMapBtn", true);
	CoinInfoPanel::JumpToFunction(otherMaps);
	EXPECT_FALSE(player.Sees("FenroStaytuned"));
	EXPECT_TRUE(player.Sees("GuidePanel/Root/Finger4"));
	Save("finger_at_maps");
	const Vec2 hand = player.PlaceOf("GuidePanel/Root/Finger4/SpriteClick/Hand/Sprite");
	EXPECT_LT(hand.x, ThisDevice().ScreenSize().x - 50) << "it is cut off";
	player.Pass(2);
	EXPECT_FALSE(player.Sees("GuidePanel/Root/Finger4"));
}
