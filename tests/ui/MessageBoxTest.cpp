#include "config/LocManager.h"
#include "core/GlobalEventManager.h"
#include "engine/Preferences.h"
#include "engine/ui/Sprite.h"
#include "model/ShopSystem.h"
#include "screens/home/FenroStaytunedScript.h"
#include "support/ScreenTest.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/UIRootCacheManager.h"

// Questions and notices, as the player meets them.
class MessageBoxTest : public ScreenTest {
protected:
	OnEventCallBack Note()
	{
		return [this](enClickType type) { answers.push_back(type); };
	}

	void Look(const std::string &name)
	{
		Save(name);
		ExpectTidy(player.Find("MessageBox/Root/Frame"), name);
	}

	std::vector<enClickType> answers;
	const MessageBoxData question{
		.mTitle = "Leave", .mContent = "Do you want to leave the game?", .mLeftBtnDes = "No", .mRightBtnDes = "Yes"};
};

TEST_F(MessageBoxTest, AQuestionStaysUntilItsCallerClosesIt)
{
	UIMessageBoxSgl::Open(question, Note());
	player.Pass(0.3f);
	player.Click("MessageBox/Root/Frame/Left");
	player.Click("MessageBox/Root/Frame/Right");
	EXPECT_EQ(answers, std::vector({enClickType::enType_NO})) << "one answer for one opening";
	UIMessageBoxSgl::PopHidden();
	EXPECT_TRUE(player.Sees("MessageBox"));
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees("MessageBox"));
}

TEST_F(MessageBoxTest, ABoughtChestAnswersTheQuestionAboutIt)
{
	UIMessageBoxSgl::Open({.mTitle = "Chest"});
	for (auto [kind, stays] :
		{std::pair(GSProto::enShopItemType_Item, true), {GSProto::enShopItemType_Chest_BattleExt, false}}) {
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, EventArgs_Buy_ShopItem_Finish{.shopType = kind});
		player.Pass(0.5f);
		EXPECT_EQ(player.Sees("MessageBox"), stays);
	}
}

TEST_F(MessageBoxTest, TheAnswerThatTakesAwayIsNeverGreen)
{
	using enum enMessageBoxHarm;
	const auto isGreen = [this](const char *button) {
		return player.Find(std::string("MessageBox/Root/Frame/") + button).Get<Sprite>()->SpriteName() == "anniu";
	};
	for (const auto &[harm, left, right] : {std::tuple(Right, true, false), {Left, false, true}, {None, false, true}}) {
		MessageBoxData data = question;
		data.mHarm = harm;
		UIMessageBoxSgl::Open(data, Note());
		EXPECT_EQ(isGreen("Left"), left) << int(harm);
		EXPECT_EQ(isGreen("Right"), right) << int(harm);
	}
}

TEST_F(MessageBoxTest, TheBackKeyGivesTheHarmlessAnswerWhereThereIsNoCross)
{
	using enum enMessageBoxHarm;
	for (const auto &[harm, answer] :
		{std::pair(None, enClickType::enType_NO), {Right, enClickType::enType_NO}, {Left, enClickType::enType_YES}}) {
		answers.clear();
		MessageBoxData data = question;
		data.mShowClose = false;
		data.mHarm = harm;
		UIMessageBoxSgl::Open(data, Note());
		EXPECT_TRUE(UIRootCacheManager::GoBack());
		EXPECT_EQ(answers, std::vector({answer})) << int(harm);
		data.mHasToBeAnswered = true;
		UIMessageBoxSgl::Open(data, Note());
		EXPECT_TRUE(UIRootCacheManager::GoBack());
		EXPECT_EQ(answers.size(), 1u) << int(harm);
	}
}

// Such a window is the calendar, which opens at midnight.
TEST_F(MessageBoxTest, TheBackKeyLeavesItBeforeAWindowThatHasOpenedBehindIt)
{
	UIMessageBoxSgl::Open(question, Note());
	FenroStaytunedScript::Open();
	for (const bool isFirst : {true, false}) {
		EXPECT_TRUE(UIRootCacheManager::GoBack());
		player.Pass(1);
		EXPECT_FALSE(player.Sees("MessageBox"));
		EXPECT_EQ(player.Sees("FenroStaytuned"), isFirst);
	}
}

TEST_F(MessageBoxTest, WhoOnlyGoesOnTappingTakesNothingAway)
{
	MessageBoxData data = question;
	data.mHarm = enMessageBoxHarm::Right;
	UIMessageBoxSgl::Open(question, [&](enClickType) { UIMessageBoxSgl::Open(data, Note()); });
	player.Pass(0.3f);
	for (int taps = 0; taps < 40; taps++) {
		player.Click("MessageBox/Root/Frame/Right");
		player.Pass(0.1f);
	}
	EXPECT_TRUE(answers.empty());
	player.Pass(0.5f);
	player.Click("MessageBox/Root/Frame/Right");
	EXPECT_EQ(answers, std::vector({enClickType::enType_YES}));
}

TEST_F(MessageBoxTest, AButtonGoesDownUnderTheFingerWithItsText)
{
	UIMessageBoxSgl::Open(question, Note());
	player.Pass(0.5f);
	const Object &button = player.Find("MessageBox/Root/Frame/Right");
	auto looks = [&button] {
		return std::pair(std::string(button.Get<Sprite>()->SpriteName()), int(button.Find("Label")->LocalPosition().y));
	};
	const auto [face, height] = looks();
	player.Press(player.PlaceOf("MessageBox/Root/Frame/Right"));
	EXPECT_EQ(looks(), std::pair(face + "_down", height - 5));
	player.MoveTo({20, 20});
	player.Release();
	EXPECT_EQ(looks(), std::pair(face, height));
}

// In both languages, with the words of the game and with texts that are longer than usual.
TEST_F(MessageBoxTest, EachKindStaysInItsFrame)
{
	using enum enMessageBoxType;
	using enum enMessageBoxShowType;
	const std::string english =
		"<[url=player#42]Mia[/url]> has brought you <603>, <604> and even <642>. Put equal ones side by side: three "
		"become one better thing, and five become two of them. What is left over stays on the board.";
	const std::string chinese = "<[url=player#42]米娅[/url]>给你带来了<603>、<604>，还有<642>。把相同的东西放在一起："
								"三个会变成一个更好的，五个会变成两个。剩下的会留在花园里，等你下次再用。";
	for (const auto &[language, name, text] : {std::tuple(2, "en", english), {1, "zh", chinese}}) {
		Preferences::SetInt("LanguageType", language);
		const LocManager &texts = LocManager::GetInstance();
		auto show = [&, name = name](const char *kind, MessageBoxData data) {
			data.mTitle = texts.GetText(enLanguage::KEY_GIFT_AD_6_NAME);
			data.mLeftBtnDes = texts.GetText(enLanguage::KEY_MESSAGEBOX_CANCEL);
			data.mMidBtnDes = data.mRightBtnDes = texts.GetText(enLanguage::KEY_CONFIRM);
			UIMessageBoxSgl::Open(data, Note());
			Look(std::string(kind) + "_" + name);
		};
		show("question", {.mContent = texts.GetText(enLanguage::KEY_STR_1180)});
		show("notice", {.mMessageBoxType = enType_OK, .mContent = text});
		show("price", {.mMessageBoxType = enType_COST_CANCEL, .mContent = text, .mCost = 12500});
		show("flood", {.mContent = text + "\n" + text + "\n" + text});
		show("player", {.mContent = texts.GetText(20603),
						   .mMessageBoxShowType = enType_Player,
						   .mPlayerName = "Mia",
						   .mIsMan = false,
						   .mHeadID = 1});
		show("costs", {.mContent = texts.GetText(enLanguage::KEY_STR_1180),
						  .mMessageBoxShowType = enType_Arena,
						  .strCostXml = "1#1#500#1#2#30#1#9#25000",
						  .mArenaContent = texts.GetText(enLanguage::KEY_STR_176)});
		using enum enMessageGetMoreType;
		for (auto [type, what] :
			{std::pair(enType_Gold, "gold"), {enType_Piece, "pieces"}, {enType_Diamond, "diamonds"}}) {
			UIMessageBoxSgl::Open(type);
			Look(std::string(what) + "_" + name);
		}
	}
}

TEST_F(MessageBoxTest, TheNextQuestionShowsNothingOfTheLast)
{
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_COST_CANCEL,
							  .mTitle = "Wake up",
							  .mContent = "Wake the bee <601> now?",
							  .mLeftBtnDes = "Later",
							  .mRightBtnDes = "Wake",
							  .mShowClose = false,
							  .mCost = 50},
		Note());
	UIMessageBoxSgl::PopHidden();
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_OK, .mMidBtnDes = "Fine"}, nullptr);
	player.Pass(0.2f);
	ASSERT_TRUE(player.Sees("MessageBox")) << "it was about to close";
	EXPECT_TRUE(player.Sees("MessageBox/Root/Frame/Close"));
	EXPECT_FALSE(player.Sees("MessageBox/Root/Frame/Left"));
	EXPECT_FALSE(player.Sees("MessageBox/Root/Frame/Price"));
	EXPECT_EQ(player.Find("MessageBox/Root/Frame/ShowContext1/Content/Rows").ChildCount(), 0);
	player.Click("MessageBox/Root/Frame/Middle");
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees("MessageBox")) << "nobody waits for the answer";

	UIMessageBoxSgl::Open(question, Note());
	UIMessageBoxSgl::DestroyInstance();
	UIMessageBoxSgl::Open(question, Note());
	player.Pass(0.2f);
	EXPECT_TRUE(player.Sees("MessageBox")) << "also in the frame in which the last one went";
}

TEST_F(MessageBoxTest, ShowsWhatItCostsAndWhereToGetMore)
{
	UIMessageBoxSgl::Open(
		{.mMessageBoxShowType = enMessageBoxShowType::enType_Cost, .strCostXml = "1#1#500#1#2#30"}, Note());
	EXPECT_EQ(player.Read("MessageBox/Root/Frame/ShowContext3/Grid/Cost1"), "30");
	EXPECT_FALSE(player.Sees("MessageBox/Root/Frame/ShowContext3/Grid/Cost2"));

	std::vector<enMessageGetMoreType> wanted;
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_MAINTAP_SHOPTOBOTTOM,
		EventNotify(
			[&](int, const Value &args) { wanted.push_back(args.As<EventArgs_MainTap_ChangeEnType>()->enShopType); }));
	UIMessageBoxSgl::Open(enMessageGetMoreType::enType_Gold);
	EXPECT_FALSE(player.Sees("MessageBox/Root/Frame/ShowContext3"));
	player.Pass(0.3f);
	player.Click("MessageBox/Root/Frame/GetMore/JumpRight");
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees("MessageBox"));
	EXPECT_EQ(wanted, std::vector({enMessageGetMoreType::enType_Gold}));
	EXPECT_TRUE(answers.empty());
}
