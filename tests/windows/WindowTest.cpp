#include "board/TileMapEdit.h"
#include "config/LocManager.h"
#include "config/ShopItemInfo.h"
#include "core/GlobalEventManager.h"
#include "core/Resources.h"
#include "engine/Preferences.h"
#include "engine/Renderer.h"
#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"
#include "model/ActivityManager.h"
#include "records/gs_shared.h"
#include "screens/economy/CoinInfoPanelSgl.h"
#include "screens/economy/FenroChestMessageBoxScript.h"
#include "screens/economy/FenroMaterialMessageBoxScript.h"
#include "screens/home/FenroActivityRewardScripts.h"
#include "screens/home/FenroGoldMesssageBoxScript.h"
#include "screens/home/FenroPlayerUpgradeScript.h"
#include "screens/home/FenroRedWorkerScript.h"
#include "screens/home/FenroStaytunedScript.h"
#include "screens/home/NoticeBoxScript.h"
#include "support/ScreenTest.h"
#include "ui/UILanguageSelect.h"
#include "ui/UIMessageBoxSgl.h"
#include "ui/UITextureInfo.h"
#include "windows/Dusk.h"
#include "windows/HeldTasks.h"
#include "windows/SampleTipsSgl.h"
#include "windows/enFuncName.h"

#include <gmock/gmock.h>

// Windows of the game, opened over the home screen with the real data.
class WindowTest : public ScreenTest {};

TEST_F(WindowTest, AWindowOpensOnceAndClosesBeforeThePlayersEyes)
{
	int changes = 0;
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_UI_STACK_CHANGE, EventNotify([&](int, const Value &) { changes++; }));
	FenroStaytunedScript::Open();
	Ref<FenroStaytunedScript> screen = UIRootCacheManager::GetFuncNoCreate<FenroStaytunedScript>();
	ASSERT_TRUE(screen);
	FenroStaytunedScript::Open();
	EXPECT_EQ(changes, 1);
	player.Pass(0.5f);
	Save("staytuned");

	player.Click("FenroStaytuned/Root/Frame/Close");
	EXPECT_TRUE(screen) << "the window is still closing";
	player.Pass(0.5f);
	EXPECT_FALSE(screen);
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek());
}

TEST_F(WindowTest, AnOlderWindowEndsAtOnceAndOnlyItsPictureFades)
{
	CoinInfoPanelSgl::Open(1007);
	constexpr int Alive = 701; // an element that moves
	const Ref<UITextureInfo> item = CoinInfoPanelSgl::GetInstance().Window()->GetBelow<UITextureInfo>();
	const Ref<Object> element = item->SetDisplay(Alive);
	player.Pass(0.5f);
	CoinInfoPanelSgl::PopHidden();
	EXPECT_FALSE(player.Sees("CoinInfoPanel"));
	EXPECT_FALSE(element->GetAllBelow<Renderer>().empty()) << "it fades with the rest";
	const Ref<Object> picture = FindObject("UIRootCache/Leaving");
	ASSERT_TRUE(picture);
	EXPECT_TRUE(picture->GetAllBelow<Button>(true).empty()) << "touches go to what lies below";
	player.Pass(0.3f);
	EXPECT_FALSE(picture);
}

TEST_F(WindowTest, ATapBesideAWindowClosesIt)
{
	const Vec2 beside{20, 320};
	const auto isOpen = [] { return bool(UIRootCacheManager::GetInstance().Peek()); };
	FenroStaytunedScript::Open();
	player.Pass(0.1f);
	player.Click(beside);
	player.Pass(0.5f);
	EXPECT_TRUE(isOpen()) << "the tap was meant for the board";
	{
		const HeldTasks whileATutorialLeads(HeldTasks::Offers);
		player.Click(beside);
		player.Pass(0.5f);
		EXPECT_TRUE(isOpen());
	}
	for (const char *part : {"Bubble", "Title"}) {
		player.Click("FenroStaytuned/Root/Frame/" + std::string(part));
		player.Pass(0.5f);
		EXPECT_TRUE(isOpen()) << "that was the window itself: " << part;
	}
	player.Click(beside);
	player.Pass(0.5f);
	EXPECT_FALSE(isOpen());
}

TEST_F(WindowTest, TheFirstWindowDarkensWhatLiesBehindAndTheLastShowsItsTitle)
{
	const auto titleOf = [](const Ref<Widget> &backdrop) {
		return backdrop->GetObject().Parent()->Find("Root/Frame/Title")->Get<Widget>()->Alpha();
	};
	const auto lightOf = [](const Ref<Widget> &backdrop) {
		return 1 - backdrop->GetObject().Parent()->Find("Root")->Get<Dusk>()->Depth();
	};
	auto push = [](enFuncName id, const char *name) {
		Ref<Object> window = AddChild(*FindObject("UIRootCache"), Resources::Load("Window").Template());
		window->SetName(name);
		UIRootCacheManager::DoPush({id, window}, false);
		return window->Find("SpriteMask")->Get<Widget>();
	};
	const Ref<Widget> first = push(enFuncName_FenroTask, "first"), second = push(enFuncName_FenroOrder, "second");
	const float dark = first->Alpha();
	EXPECT_GT(dark, 0.5f);
	EXPECT_FLOAT_EQ(second->Alpha(), 0.1f);
	EXPECT_EQ(titleOf(first), 0) << "it would peep out behind the other";
	EXPECT_EQ(titleOf(second), 1);
	player.Pass(0.2f);
	EXPECT_EQ(lightOf(first), 0) << "it lies in the dusk itself";
	EXPECT_EQ(lightOf(second), 1);
	UIRootCacheManager::DoPopDestroy(enFuncName_FenroOrder, false, false);
	player.Pass(0.2f);
	EXPECT_EQ(lightOf(first), 1);
	EXPECT_FLOAT_EQ(second->Alpha(), dark) << "it is kept, and may be the first one next time";
	EXPECT_EQ(titleOf(first), 1);
	const Ref<Widget> third = push(enFuncName_FenroSetUp, "third");
	UIRootCacheManager::DoPopDestroy(enFuncName_FenroTask, false, false);
	EXPECT_FLOAT_EQ(third->Alpha(), dark) << "the first one has closed below it";

	CoinInfoPanelSgl::Open(1007);
	EXPECT_FLOAT_EQ(player.Find("CoinInfoPanel/SpriteMask").Get<Widget>()->Alpha(), 0.1f) << "an older window";
	EXPECT_EQ(titleOf(third), 0);
	CoinInfoPanelSgl::Hidden();
	player.Pass(0.1f);
	EXPECT_EQ(titleOf(third), 1);
	UIMessageBoxSgl::Open({});
	player.Pass(0.1f);
	EXPECT_EQ(titleOf(third), 0);
	UIMessageBoxSgl::Hidden();
	player.Pass(0.3f);
	EXPECT_EQ(titleOf(third), 1);
}

TEST_F(WindowTest, ScreensLieOverEachOtherByTheirImportance)
{
	auto &stack = UIRootCacheManager::GetInstance();
	auto push = [](enFuncName id, UIPriority priority = UIPriority::Default, bool hidesBelow = false) {
		Ref<Object> window = NewObject("window");
		UIRootCacheManager::DoPush({id, window}, hidesBelow, priority);
		return window;
	};
	const Ref<Object> task = push(enFuncName_FenroTask), notice = push(enFuncName_Tips, UIPriority::Top, true),
					  order = push(enFuncName_FenroOrder);
	EXPECT_EQ(stack.Peek()->mFunc, enFuncName_Tips);
	EXPECT_FALSE(order->IsActive());
	EXPECT_TRUE(task->IsActive());
	EXPECT_FALSE(UIRootCacheManager::DoPop(enFuncName_FenroTask));
	UIRootCacheManager::DoPop();
	EXPECT_TRUE(notice->IsActive()) << "it is only off the stack";
	EXPECT_TRUE(order->IsActive());

	push(enFuncName_FenroSetUp);
	UIRootCacheManager::DoPopUntilUnLess(enFuncName_FenroOrder);
	EXPECT_EQ(stack.Peek()->mFunc, enFuncName_FenroOrder);
	UIRootCacheManager::DoPopUntil(enFuncName_FenroTask);
	player.Pass(0.1f);
	EXPECT_FALSE(order);
	EXPECT_FALSE(task);
	EXPECT_FALSE(stack.Peek());
}

TEST_F(WindowTest, AClosedWindowOpensAnewInTheSameFrame)
{
	FenroStaytunedScript::Open();
	Ref<FenroStaytunedScript> first = UIRootCacheManager::GetFuncNoCreate<FenroStaytunedScript>();
	first->OnCloseAnimation();
	FenroStaytunedScript::Open();
	player.Pass(0.1f);
	EXPECT_FALSE(first);
	EXPECT_TRUE(UIRootCacheManager::GetFuncNoCreate<FenroStaytunedScript>());
}

TEST_F(WindowTest, AWindowThatIsClosingOpensAgain)
{
	constexpr float Closing = 0.3f; // at most
	for (float after = 0; after < Closing; after += Time::Delta()) {
		FenroStaytunedScript::Open();
		player.Pass(0.5f);
		player.Click("FenroStaytuned/Root/Frame/Close");
		player.Pass(after);
		FenroStaytunedScript::Open();
		player.Pass(1);
		EXPECT_TRUE(player.Sees("FenroStaytuned/Root/Frame/Close")) << after;
		player.Click("FenroStaytuned/Root/Frame/Close");
		player.Pass(0.5f);
		EXPECT_FALSE(player.Sees("FenroStaytuned")) << after;
	}
}

TEST_F(WindowTest, AQuestionClosesAlsoWhenWhoeverAskedIsGone)
{
	const Ref<Object> asker = NewObject("asker");
	Widget &owner = asker->Add<Widget>();
	const OnEventCallBack answered(&owner, &owner, [](void *, enClickType) { ADD_FAILURE() << "he is gone"; });
	const std::vector<GSProto::AwardUnit> missing{{.iType = GSProto::enAwardType_Item, .iId = 5001, .iVal = 2}};
	UIMessageBoxSgl::Open({.mShowClose = false}, answered);
	FenroMaterialMessageBoxScript::Open(missing, answered);
	FenroGoldMesssageBoxScript::Open(50, answered);
	FenroActivityRewardMessageBoxScript::Open({.type = 7, .id = 601, .value = 1}, 5, answered, 1);
	DestroyNow(asker);
	player.Pass(1);
	for (int i = 0; i < 4; i++) {
		UIRootCacheManager::GoBack();
		player.Pass(1);
	}
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek());
	EXPECT_FALSE(player.Sees("MessageBox"));
}

TEST_F(WindowTest, ANoticeCoversNoButtonOfItsWindow)
{
	FenroGoldMesssageBoxScript::Open(50, {});
	SampleTipsSgl::Open("Not enough gold");
	player.Pass(1);
	const Object &notice = player.Find("SampleTips"), &button = player.Find("GoldMessageBox/Root/Frame/Buy");
	EXPECT_LE(Widget::AreaOfAll(notice).top, notice.ToLocal(button, Widget::AreaOfAll(button)).bottom);
}

TEST_F(WindowTest, WaitingWindowsOpenOneAfterTheOther)
{
	std::string opened;
	auto &stack = UIRootCacheManager::GetInstance();
	auto wait = [&](enFuncName id, const char *name, bool opens) {
		UIRootCacheManager::OpenTask(id, [&opened, id, name, opens] {
			opened += name;
			if (opens)
				UIRootCacheManager::DoPush({id, NewObject(name)}, false);
		});
	};
	FenroStaytunedScript::Open();
	wait(enFuncName_Mail, "mail ", true);
	wait(enFuncName_FenroOrder, "nothing ", false);
	wait(enFuncName_FenroSetUp, "settings ", true);
	EXPECT_EQ(opened, "");
	EXPECT_TRUE(stack.isExistTaskNoIncluding(enFuncName_Mail));
	UIRootCacheManager::GetFuncNoCreate<FenroStaytunedScript>()->OnCloseAnimation();
	EXPECT_EQ(opened, "mail ");
	UIRootCacheManager::DoPopDestroy(enFuncName_Mail, true, false);
	EXPECT_EQ(opened, "mail nothing settings ") << "one that does not open holds back nobody";
	UIRootCacheManager::DoPopDestroy(enFuncName_FenroSetUp, true, false);
	EXPECT_FALSE(stack.isExistTask());
}

TEST_F(WindowTest, NoWindowWaitsForATagThatCanBeReadAndGoesOnBelowIt)
{
	auto &stack = UIRootCacheManager::GetInstance();
	constexpr enFuncName tag = enFuncName_FenroActivityReward, next = enFuncName_FenroTask;
	UIRootCacheManager::OpenTask(tag, [] { UIRootCacheManager::GetFunc<FenroActivityRewardScript>(); });
	UIRootCacheManager::OpenTask(enFuncName_FenroStaytuned, &FenroStaytunedScript::Open);
	UIRootCacheManager::OpenTask(next, [] { UIRootCacheManager::DoPush({next, NewObject("next")}, false); });
	player.Pass(1);
	EXPECT_FALSE(stack.IsWindowOpen()) << "it has not told anything yet";
	UIRootCacheManager::HasTold(tag);
	player.Pass(20);
	ASSERT_TRUE(stack.IsWindowOpen());
	UIRootCacheManager::Close<FenroStaytunedScript>();
	player.Pass(1);
	EXPECT_TRUE(stack.isUIExist(tag)) << "he has not read it yet";
	EXPECT_FALSE(stack.isUIExist(next)) << "both have the same place";
	player.Pass(7);
	EXPECT_FALSE(stack.isUIExist(tag));
	EXPECT_TRUE(stack.isUIExist(next));
}

TEST_F(WindowTest, TheNoteAboutAFindAndTheOthersCanBeReadAtOnce)
{
	constexpr int FirstTree = 1;
	FenroActivityRewardScript::OpenTask(eAT_Build);
	player.Pass(1);
	NoticeBoxScript::OpenTask(FirstTree);
	player.Pass(1);
	for (const char *note : {"NoticeBoxPanel", "FenroActivityReward"})
		EXPECT_EQ(player.Find(note).Find("Root")->Get<Dusk>()->Depth(), 0) << note;
}

TEST_F(WindowTest, EachFindIsExplainedAndHoldsBackNothingElse)
{
	constexpr int Tree = 1, Cottage = 9;
	bool isLevelShown = false;
	FenroStaytunedScript::Open();
	NoticeBoxScript::OpenTask(Tree);
	NoticeBoxScript::OpenTask(Cottage);
	UIRootCacheManager::OpenTask(enFuncName_FenroPlayerUpgrade, [&isLevelShown] { isLevelShown = true; });
	UIRootCacheManager::Close<FenroStaytunedScript>();
	player.Pass(1);
	EXPECT_TRUE(isLevelShown);
	EXPECT_FALSE(UIRootCacheManager::GetInstance().IsBusy()) << "a lesson may begin, too";
	for (const char *found : {"Your first fruit tree!", "Your first cottage!"}) {
		EXPECT_EQ(player.Read("NoticeBoxPanel/Root/Frame/Title"), found);
		player.Pass(7.2f);
	}
	EXPECT_FALSE(player.Sees("NoticeBoxPanel"));
}

TEST_F(WindowTest, ANewLevelComesAfterThePraiseForItsTaskWhenAnotherTaskIsStillPraised)
{
	constexpr enFuncName praise = enFuncName_FenroTaskFinish;
	bool isLevelShown = false;
	for (int task = 0; task < 2; task++)
		UIRootCacheManager::OpenTask(praise, [] {
			UIRootCacheManager::DoPush({praise, NewObject("praise")}, false);
			UIRootCacheManager::HasTold(praise);
		});
	UIRootCacheManager::OpenTask(enFuncName_FenroPlayerUpgrade, [&isLevelShown] { isLevelShown = true; });
	player.Pass(1);
	EXPECT_FALSE(isLevelShown);
	UIRootCacheManager::DoPopDestroy(praise, true, false);
	player.Pass(1);
	EXPECT_TRUE(isLevelShown);
}

TEST_F(WindowTest, ANewLevelComesAtOnceButNotUnderTheHand)
{
	bool isShown = false;
	player.Press({400, 300});
	UIRootCacheManager::OpenTask(enFuncName_FenroPlayerUpgrade, [&isShown] { isShown = true; });
	player.Pass(1);
	EXPECT_FALSE(isShown);
	player.Release();
	player.Pass(0.2f);
	EXPECT_FALSE(isShown) << "it would take his next click";
	player.Pass(0.3f);
	EXPECT_TRUE(isShown);
}

TEST_F(WindowTest, OffersLetThePlayerPlayFirst)
{
	auto &stack = UIRootCacheManager::GetInstance();
	std::string opened;
	auto wait = [&](enFuncName id, const char *name) {
		UIRootCacheManager::OpenTask(id, [&opened, name] { opened += name; });
	};
	FenroStaytunedScript::Open();
	wait(enFuncName_FenroBuyLand, "offer ");
	wait(enFuncName_FenroTask, "task ");
	player.Click({400, 300});
	player.Pass(31); // to read is no play, however long it takes
	UIRootCacheManager::Close<FenroStaytunedScript>();
	player.Pass(4);
	EXPECT_EQ(opened, "task ");
	EXPECT_FALSE(stack.isExistTask()) << "a guide that asks for a move would wait for ever";
	EXPECT_FALSE(stack.isExistTaskNoIncluding(enFuncName_FenroTask)) << "nor does it keep back what waits for its turn";
	player.Click({400, 300});
	player.Pass(29);
	EXPECT_EQ(opened, "task ") << "he has begun to play, and goes on for a while";
	UIMessageBoxSgl::Open({});
	player.Pass(4);
	EXPECT_EQ(opened, "task ") << "he reads a question";
	UIMessageBoxSgl::Hidden();
	player.Pass(0.5f);
	player.Click({400, 300});
	player.Pass(2);
	EXPECT_EQ(opened, "task ") << "he may be about to tap again";
	{
		const HeldTasks tutorial(HeldTasks::Offers);
		player.Pass(2);
		EXPECT_EQ(opened, "task ") << "nor does it break into a tutorial";
	}
	player.Pass(0.1f);
	EXPECT_EQ(opened, "task offer ");
}

TEST_F(WindowTest, ANewLevelGoesBeforeAnOfferThatHasWaitedLonger)
{
	std::string opened;
	auto wait = [&](enFuncName id, const char *name) {
		UIRootCacheManager::OpenTask(id, [&opened, name] { opened += name; });
	};
	{
		const HeldTasks busy(HeldTasks::Windows);
		wait(enFuncName_FenroBuyLand, "offer ");
		player.Click({400, 300});
		player.Pass(31);
		wait(enFuncName_FenroPlayerUpgrade, "level ");
		EXPECT_EQ(opened, "");
	}
	player.Pass(0.1f);
	EXPECT_EQ(opened, "level offer ");
}

TEST_F(WindowTest, TheBackKeyLeavesOneWindowAfterTheOther)
{
	FenroStaytunedScript::Open();
	FenroRedWorkerScript::Open(60, 90);
	EXPECT_TRUE(UIRootCacheManager::GoBack());
	player.Pass(1);
	EXPECT_FALSE(UIRootCacheManager::GetFuncNoCreate<FenroRedWorkerScript>());
	EXPECT_TRUE(UIRootCacheManager::GetFuncNoCreate<FenroStaytunedScript>());
	EXPECT_TRUE(UIRootCacheManager::GoBack());
	player.Pass(1);
	EXPECT_FALSE(UIRootCacheManager::GoBack());
}

TEST_F(WindowTest, TheBackKeyClosesAWindowAndNotTheNoteBelowIt)
{
	const auto isOpen = [] { return UIRootCacheManager::GetInstance().IsWindowOpen(); };
	for (int time = 0; time < 2; time++) {
		UIRootCacheManager::GetFunc<FenroChestMessageBoxScript>(); // kept when it has closed, unlike most others
		player.Pass(1);
		EXPECT_TRUE(isOpen());
		UIRootCacheManager::GoBack();
		player.Pass(1);
		EXPECT_FALSE(isOpen()) << time;
		UIRootCacheManager::GetFunc<NoticeBoxScript>();
	}
}

TEST_F(WindowTest, WhatWaitsAndWhatIsOwedComesWhateverClosesTheOthers)
{
	auto &stack = UIRootCacheManager::GetInstance();
	int levels = 0;
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_LEVEL_CHANGE, EventNotify([&](int, const Value &) { levels++; }));
	CoinInfoPanelSgl::Open(1007); // an older window
	FenroPlayerUpgradeScript::OpenTask(2, true);
	OfferWindow(enFuncName_FenroSetUp);
	CoinInfoPanelSgl::PopHidden();
	player.Pass(2);
	ASSERT_TRUE(stack.Peek());
	EXPECT_EQ(stack.Peek()->mFunc, enFuncName_FenroPlayerUpgrade);
	EXPECT_EQ(levels, 0);

	CoinInfoPanel::JumpToFunction(6); // leads to the board
	player.Pass(0.1f);
	EXPECT_EQ(levels, 1) << "the new level opens land and tasks";
	ASSERT_TRUE(stack.Peek());
	EXPECT_EQ(stack.Peek()->mFunc, enFuncName_FenroSetUp);

	OfferWindow(enFuncName_FenroRedWorker);
	UIRootCacheManager::ForgetTasks(); // as when another map opens
	UIRootCacheManager::DoClear();
	player.Pass(0.1f);
	EXPECT_FALSE(stack.Peek());
	EXPECT_EQ(levels, 1);
}

TEST_F(WindowTest, AWindowOpensByItsNumberWithWhatItIsAbout)
{
	OpenWindow(enFuncName_FenroRedWorker, {3600, 7200});
	EXPECT_THAT(player.Read("FenroRedWorker/Root/Frame/Time/Text"), testing::HasSubstr("60:00"));
	OpenWindow(enFuncName_Max, {"The one to copy"});
	EXPECT_EQ(player.Read("template/Root/Frame/Text"), "The one to copy");
	player.Pass(0.5f);
	player.Click("template/Root/Frame/Close");
	player.Pass(0.5f);

	auto &stack = UIRootCacheManager::GetInstance();
	static_assert(enFuncName_ZoneSetting == 3); // a screen that this game does not have any more
	OfferWindow(enFuncName_ZoneSetting);
	EXPECT_EQ(stack.Peek()->mFunc, enFuncName_FenroRedWorker);
	EXPECT_FALSE(stack.isExistTask());
	OpenWindow(enFuncName_ZoneSetting);
	EXPECT_EQ(stack.Peek()->mFunc, enFuncName_FenroStaytuned) << "the player is told that it is still to come";

	OfferWindow(enFuncName_FenroSetUp);
	EXPECT_EQ(stack.Peek()->mFunc, enFuncName_FenroStaytuned);
	for (enFuncName open : {enFuncName_FenroStaytuned, enFuncName_FenroRedWorker})
		UIRootCacheManager::DoPopDestroy(open, true, false);
	EXPECT_EQ(stack.Peek()->mFunc, enFuncName_FenroSetUp);

	OpenWindow(enFuncName_RewardsShow, {std::vector{ShopItemInfo{.mID = 1007}}});
	EXPECT_EQ(stack.Peek()->mFunc, enFuncName_RewardsShow) << "what is left out is empty, lists and answers too";
}

TEST_F(WindowTest, ANewLanguageIsReadAtOnce)
{
	UILanguageSelect::Open();
	Save("language_en");
	ExpectTidy(player.Find("LanguageSelect/Root/Frame"), "in English");
	EXPECT_EQ(player.Read("LanguageSelect/Root/Frame/Title"), "Language");
	player.Click("LanguageSelect/Root/Frame/List/Container/Cell"); // the chosen one
	EXPECT_EQ(Preferences::GetInt("LanguageType"), 0);
	const Ref<Object> cells = player.Find("LanguageSelect/Root/Frame/List/Container");
	player.Click(player.PlaceOf("LanguageSelect/Root/Frame/List/Container/Cell") - Vec2(0, 80));
	Save("language_zh");
	ExpectTidy(player.Find("LanguageSelect/Root/Frame"), "in Chinese");
	EXPECT_EQ(LocManager::GetLanguage(), 1);
	EXPECT_EQ(player.Read("LanguageSelect/Root/Frame/Title"), "语言");
	EXPECT_EQ(cells->Child(0).Get<Sprite>()->SpriteName(), "anniu2");
}
