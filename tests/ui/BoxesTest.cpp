#include "config/HelpInforFactory.h"
#include "config/LocManager.h"
#include "config/PlayerFactory.h"
#include "config/Tuvo_Role_Property.h"
#include "engine/ui/InputField.h"
#include "lobby/UIWaitVSSgl.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"
#include "model/TankItemInfo.h"
#include "records/gs_battle_room.h"
#include "records/gs_economy.h"
#include "support/ScreenTest.h"
#include "ui/HelpInforSgl.h"
#include "ui/InfoShowSgl.h"
#include "ui/TuvoShowMessageSgl.h"
#include "ui/UIInvatationMessageBoxSgl.h"
#include "ui/UIMessageAuthInput.h"
#include "ui/UIMessageBoxSgl_New.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

// All boxes and notes other than the message box, which has a test of its own.
class BoxesTest : public ScreenTest {
protected:
	OnEventCallBack Note()
	{
		return [this](enClickType type) { answers.push_back(type); };
	}
	// Opens a box in Chinese (1) and in English (2), saves a picture of each, and checks that it is tidy.
	void LookInBothLanguages(const std::string &name, const std::string &frame, const std::function<void()> &open)
	{
		for (int language : {1, 2}) {
			LocManager::SetLanguage(language);
			open();
			Save(name + (language == 1 ? "_zh" : "_en"));
			ExpectTidy(player.Find(frame), name);
		}
	}

	std::vector<enClickType> answers;
};

TEST_F(BoxesTest, AWorkerStandsBesideTheQuestion)
{
	LookInBothLanguages("worker_box", "TuvoShowMessageBox/Root/Frame", [&] {
		const LocManager &texts = LocManager::GetInstance();
		TuvoShowMessageSgl::Open({texts.GetText(2369), texts.GetText(60715), 703}, Note());
	});
	player.Click("TuvoShowMessageBox/Root/Frame/Left");
	player.Click("TuvoShowMessageBox/Root/Frame/Right");
	EXPECT_EQ(answers, std::vector({enClickType::enType_NO, enClickType::enType_YES}));
	TuvoShowMessageSgl::Open({"Title", "No worker"}, Note());
	EXPECT_FALSE(player.Sees("TuvoShowMessageBox/Root/Frame/Worker"));
	player.Click("TuvoShowMessageBox/Root/Frame/Close");
	EXPECT_FALSE(player.Sees("TuvoShowMessageBox"));
	EXPECT_EQ(answers.size(), 2u) << "closing is no answer";
}

TEST_F(BoxesTest, AnInvitationTellsWhoInvites)
{
	const MessageBoxData data{.mTitle = "Mia",
		.mContent = "Come and play with me!",
		.mLeftBtnDes = "Not now",
		.mRightBtnDes = "Play",
		.mHeadID = 2,
		.mRoomRule = GSProto::enRoomGameRule_OnePKOne};
	UIInvatationMessageBoxSgl::Open(data, Note());
	Save("invitation");
	ExpectTidy(player.Find("InvatationMessageBox/Root/Frame"), "the invitation");
	player.Click("InvatationMessageBox/Root/Frame/Right");
	player.Click("InvatationMessageBox/Root/Frame/Close");
	EXPECT_EQ(answers, std::vector({enClickType::enType_YES, enClickType::enType_NO}));
	UIInvatationMessageBoxSgl::PopHidden();
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek());
}

TEST_F(BoxesTest, ATextIsAskedFor)
{
	UIMessageAuthInput::Open(
		{.mTitle = "Code", .mLeftBtnDes = "Go on", .mRightBtnDes = "Cancel", .mTipIcon = "lock"}, Note());
	player.Pass(0.3f);
	player.Click("MessageAuthorizationBox/Root/Frame/Input");
	player.Type("garden [7]");
	Save("authorisation");
	player.Click("MessageAuthorizationBox/Root/Frame/Left");
	EXPECT_EQ(answers, std::vector({enClickType::enType_YES}));
	EXPECT_EQ(UIMessageAuthInput::GetOpen()->Text(), "garden [7]");
	player.Click("MessageAuthorizationBox/Root/Frame/Close");
	EXPECT_FALSE(player.Sees("MessageAuthorizationBox"));
}

TEST_F(BoxesTest, WaitingIsCounted)
{
	LookInBothLanguages("wait", "WaitVS/Root/Frame", [] { UIWaitVSSgl::Open(58, GSProto::enRoomGameRule_Misc); });
	EXPECT_EQ(player.Read("WaitVS/Root/Frame/Time"), "0:59");
	player.Pass(1);
	EXPECT_EQ(player.Read("WaitVS/Root/Frame/Time"), "1:00");
	player.Click("WaitVS/Root/Frame/Cancel");
	EXPECT_FALSE(player.Sees("WaitVS"));
}

TEST_F(BoxesTest, HelpIsReadUnderItsTitle)
{
	const auto &help = *HelpInforFactory::GetInstance().GetAllHelpInforItemList().at(0);
	LookInBothLanguages("help", "GameDescribe/Root/Frame", [&] {
		const LocManager &texts = LocManager::GetInstance();
		HelpInforSgl::Open(texts.GetText(help.mTitle), texts.GetText(help.mContent));
	});
	player.Click("GameDescribe/Root/Frame/Close");
	UIHelpSgl::Open("Sick land", "Combine flowers beside it.");
	Save("help_box");
	player.Click("HelpBox/Root/Frame/Close");
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek());
}

TEST_F(BoxesTest, AClosedPlaceTellsWhatItWillBe)
{
	const auto &place = *PlayerFactory::GetInstance().GetFunctionOpenItem(6);
	for (int times = 0; times < 2; times++)
		OpenWindow(enFuncName_Tuvo_FunctionLockPanel, {place.mID, 3});
	Save("closed_place");
	EXPECT_EQ(
		player.Read("FunctionLockPanel/Root/Frame/Title"), LocManager::GetInstance().GetText(place.mFunctionNameLoc));
	player.Click("FunctionLockPanel/Root/Frame/Close");
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek()) << "it was one window";
}

TEST_F(BoxesTest, ANoteStaysOnTheScreenWithWhatItShows)
{
	using GSProto::enShopItemType_Element;
	std::vector<ShopItemInfo> rewards;
	for (int element : {604, 605, 606, 642})
		rewards.push_back({.mID = element, .mEnShopType = enShopItemType_Element, .mOwnCount = 2});
	const Vec3 corner = FindObject("UILoginRoot")->ToWorld({560, -310, 0});
	InfoShowSgl::Open("All of this may be in it:", corner, 0, rewards);
	Save("note_with_rewards");
	EXPECT_EQ(player.Find("InfoShow/Root/Label/Bg/Cells/Grid").ChildCount(), 4);
	const Rect area = FindObject("UILoginRoot")
						  ->ToLocal(player.Find("InfoShow/Root/Label/Bg"),
							  player.Find("InfoShow/Root/Label/Bg").Get<Widget>()->LocalArea());
	EXPECT_LE(area.right, 569);
	EXPECT_GE(area.bottom, -321);
	InfoShowSgl::Open2("Only a word", 1);
	EXPECT_FALSE(player.Sees("InfoShow/Root"));
	player.Pass(1.1f);
	EXPECT_FALSE(player.Sees("InfoShow"));
}

TEST_F(BoxesTest, ANoteGoesWhenTheListBelowItIsToMove)
{
	for (const bool isRolled : {true, false}) {
		InfoShowSgl::Open("Flower shop", Vec3(0));
		player.Pass(0.5f);
		if (isRolled)
			player.Roll("InfoShow/Close", -1);
		else
			player.Drag({600, 300}, {600, 400});
		player.Pass(0.5f);
		EXPECT_FALSE(player.Sees("InfoShow")) << isRolled;
	}
}

TEST_F(BoxesTest, ANoteTellsWhatMakesAHeroStrong)
{
	const TankItemInfo::Properties properties = {
		{Tuvo_Role_Property_Power, 22}, {Tuvo_Role_Property_Armor, 140}, {Tuvo_Role_Property_Hp_Percentage, 550}};
	LookInBothLanguages("note_of_properties", "InfoShow/Root/Label", [&] { InfoShowSgl::Open(properties, Vec3(0)); });
	EXPECT_EQ(player.Read("InfoShow/Root/Label"), "Strength 22\nArmour 140\nHealth 5.5 %");
}

TEST_F(BoxesTest, AChestOpensByTheClockOrForDiamonds)
{
	GameManager::GetInstance().CreateActorFromNet();
	auto open = [&](int chest, int seconds) {
		UIMessageBoxSgl_New::Open({.mTitle = LocManager::GetInstance().GetText(1865),
									  .mContent = "It opens by itself, or at once for diamonds.",
									  .mRightBtnDes = LocManager::GetInstance().GetText(1867),
									  .mCost = 12,
									  .mShopId = chest,
									  .mstrTime = seconds,
									  .mTimeToOpen = 7200,
									  .mFristWinToOpen = 3},
			Note());
	};
	LookInBothLanguages("chest", "MessageBox_new/Root/Frame", [&] { open(9101, 3); });
	EXPECT_EQ(player.Read("MessageBox_new/Root/Frame/Chest/Award1/Gold"), "100");
	EXPECT_FALSE(player.Sees("MessageBox_new/Root/Frame/Chest/Award1/Cards/Card2")) << "two kinds of cards";
	EXPECT_EQ(answers.size(), 0u);
	player.Pass(3);
	EXPECT_EQ(answers, std::vector({enClickType::enType_YES})) << "once, when the time is over";
	open(9103, -1);
	Save("chest_first_win");
	open(9101, 0);
	EXPECT_EQ(answers.size(), 2u) << "nothing is missing";

	GSProto::ChestItem chest{.iMedalToOpen = 5, .iType = 1};
	OwnProfile()->mChestList = {chest};
	OwnProfile()->mMedalCount = 2;
	open(9102, -1);
	Save("chest_medals");
	EXPECT_EQ(player.Read("MessageBox_new/Root/Frame/Chest/Medals/Label"), "2/5");
	player.Click("MessageBox_new/Root/Frame/Chest/Open");
	EXPECT_EQ(answers.size(), 3u);

	LookInBothLanguages("more_pieces", "MessageBox_new/Root/Frame",
		[&] { UIMessageBoxSgl_New::Open(enMessageGetMoreType::enType_Piece, Note()); });
	EXPECT_FALSE(player.Sees("MessageBox_new/Root/Frame/Chest"));
	player.Click("MessageBox_new/Root/Frame/Question/Left");
	EXPECT_EQ(answers.back(), enClickType::enType_NO);
	player.Click("MessageBox_new/Root/Frame/Close");
	EXPECT_FALSE(player.Sees("MessageBox_new"));
}
