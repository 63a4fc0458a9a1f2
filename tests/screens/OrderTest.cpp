#include "config/LocManager.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "elements/CustomerOrders.h"
#include "elements/OrderDeals.h"
#include "engine/ui/Sprite.h"
#include "garden/rules/Search.h"
#include "model/BagSystem.h"
#include "model/Ledger.h"
#include "model/SpecialActivity.h"
#include "screens/economy/CoinInfoPanel.h"
#include "screens/economy/FenroMaterialMessageBoxScript.h"
#include "screens/economy/FenroOrderItemScript.h"
#include "screens/economy/FenroOrderScript.h"
#include "screens/economy/FenroOrderShopItemScript.h"
#include "screens/home/UILogin.h"
#include "server/Account.h"
#include "support/HomeGame.h"
#include "support/HomeScreen.h"
#include "support/ScreenTest.h"
#include "tutorial/ShownMove.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

// A customer of the flower shop, from the wish to the pay, with the server that keeps the bag. The player is at level 4
// and has six berries; the first order takes one.
class Orders : public HomeGame {
protected:
	static constexpr int Shop = 216, AtWork = 217, Done = 218, Wreath = 901, Coins = 682, BerriesOnBoard = 741,
						 Berries = 5001;
	static inline const std::string frame = "FenroOrder/Root/Frame/";

	Orders()
	{
		seesWindows = true;
		LayOut({{{34, 21}, Shop}});
		player.Pass(0.5f);
		Arrange([](GSProto::AccountAssets &assets) {
			assets.iArenaMoney = 100;
			assets.iDiamond = 20;
			AddToBag(assets, Berries, 6);
		});
	}
	void Arrange(void (*change)(GSProto::AccountAssets &))
	{
		const std::string account = Preferences::GetText(LocalConstKey::UserUUID);
		Restart([&] {
			server->Arrange(account, [=](Request &request) {
				auto assets = CurrentAssets(request);
				change(assets);
				request.Save(assets);
			});
		});
	}
	void Restart(const std::function<void()> &meanwhile = [] {})
	{
		Kill();
		meanwhile();
		Start();
		player.Pass(0.5f);
		UIRootCacheManager::ForgetTasks(); // the window with the presents of the week
		UIRootCacheManager::DoClear();
		player.Pass(0.5f);
	}

	static int Owned(int item) { return OwnSystem<BagSystem>()->GetSameItemCount(item); }
	static int Diamonds() { return BoardCounters::GetInstance().Get(eP_Diamond); }
	int Count(int element) { return CellsOf(board(), element).size(); }
	void Tap(int element)
	{
		const PieceId piece = FindOpen(board(), element);
		ASSERT_TRUE(piece) << element;
		LookAt(TileMapEditorManager::instance->Elements()->BlockOf(piece));
		player.Click(PlaceOf(board().Find(piece)->area.anchor));
		player.Pass(0.8f);
	}
	// Begins the lesson about the first task, whose hand shows how to combine pots.
	void BeginLesson()
	{
		constexpr int pot = 851;
		for (int i = 0; i < 3; i++)
			TileMapEditorManager::instance->Elements()->CreateBlockNear({32, 24}, pot);
		GuideManager::GetInstance().Clear();
		GuideManager::GetInstance().CheckGuide();
		ASSERT_TRUE(player.PassUntil([this] { return player.Sees("GuidePanel/Root/Finger13"); }));
	}
	void Save(const std::string &name) { player.SavePicture(testing::TempDir() + "/order_" + name + ".png"); }
};

TEST_F(Orders, ACustomerGetsWhatWasWantedAndPays)
{
	Save("wish");
	TileMapEditorManager::instance->Elements()->CreateBlockNear({32, 22}, BerriesOnBoard);
	Tap(BerriesOnBoard);
	EXPECT_EQ(Count(BerriesOnBoard), 0);
	Tap(Shop);
	EXPECT_EQ(player.Read(frame + "Title"), "Berry wreath");
	EXPECT_EQ(player.Read(frame + "Materials/First"), "[1FA900]7[-][ae4a19]/1[-]");
	EXPECT_EQ(player.Read(frame + "Time"), "00:00:30");
	Save("ready");
	player.Click(frame + "Make");
	player.Pass(0.3f);
	Save("begins");
	player.Pass(1);
	EXPECT_EQ(Owned(Berries), 6);
	EXPECT_EQ(Count(Shop), 0);
	EXPECT_EQ(Count(AtWork), 1);
	Save("at_work");

	EXPECT_EQ(player.Read(frame + "SpeedUp"), "Free") << "so little is left";
	player.Click(frame + "SpeedUp");
	player.Pass(0.5f);
	Save("done");
	EXPECT_EQ(player.Read(frame + "Time"), "--:--:--");
	player.Click(frame + "Make");
	player.Pass(1.5f);
	EXPECT_EQ(Count(Wreath), 1);
	EXPECT_EQ(Count(Shop), 1) << "it waits for the next customer";
	const int coins = Count(Coins);
	Save("collected");
	Tap(Wreath);
	EXPECT_EQ(Count(Coins), coins + 3);
	EXPECT_TRUE(Ledger::GetInstance().IsEmpty());
}

TEST_F(Orders, ADoubleClickTakesTheGoodsAndOpensNoOtherOrder)
{
	Tap(Shop);
	player.Click(frame + "Make");
	player.Pass(1.3f);
	SpeedUpOrder(Wreath, 0);
	player.Pass(0.5f);
	player.Click(frame + "Close");
	player.Pass(1);
	const Vec2 shop = PlaceOf(board().Find(FindOpen(board(), Done))->area.anchor);
	for (int i = 0; i < 2; i++) {
		player.Click(shop);
		player.Pass(0.16f);
	}
	player.Pass(1);
	EXPECT_EQ(Count(Wreath), 1);
	EXPECT_FALSE(player.Sees("FenroOrder"));
}

// The server has taken the berries, but its answer is lost.
TEST_F(Orders, WhatWasPaidBeginsOnceWhateverBreaks)
{
	struct Break {
		const char *what;
		std::function<void()> happens;
	} breaks[] = {
		{"the program ends", [this] { Restart(); }},
		{"the connection breaks",
			[this] {
				server->CutConnections();
				player.Pass(5);
			}},
	};
	int berries = 6;
	for (const Break &test : breaks) {
		SCOPED_TRACE(test.what);
		Tap(Shop);
		server->HoldAnswers(GSProto::CMD_ITEMBAG);
		player.Click(frame + "Make");
		player.Pass(0.5f);
		EXPECT_EQ(Count(AtWork), 0);
		test.happens();
		server->ReleaseAnswers();
		ASSERT_TRUE(player.PassUntil([&] { return BoardStands() && Count(AtWork) == 1; }));
		player.Pass(1);
		EXPECT_EQ(Owned(Berries), berries -= 1);

		Restart();
		EXPECT_EQ(Count(AtWork), 1);
		EXPECT_TRUE(Ledger::GetInstance().IsEmpty());
		SpeedUpOrder(Wreath, 0);
		player.Pass(0.5f);
		Tap(Done);
		EXPECT_EQ(Count(Shop), 1);
	}
	EXPECT_EQ(Count(Wreath), 2);
}

TEST_F(Orders, WhoeverGoesOnTappingOnStartPaysNoDiamonds)
{
	Arrange([](GSProto::AccountAssets &assets) {
		assets.iArenaMoney = 400; // level 6, at which the second order comes
		TakeFromBag(assets, Berries, 5);
	});
	Tap(Shop);
	const Vec2 spot = player.PlaceOf(frame + "Make") - Vec2(100, 0);
	for (int taps = 0; taps < 6; taps++) {
		player.Click(spot);
		player.Pass(0.6f);
	}
	EXPECT_EQ(Diamonds(), 20);
}

TEST_F(Orders, DiamondsStandInForMaterialsAndForTime)
{
	Arrange([](GSProto::AccountAssets &assets) {
		assets.iArenaMoney = 400; // level 6, at which the second order comes
		TakeFromBag(assets, Berries, 5);
	});
	Tap(Shop);
	EXPECT_EQ(player.Read(frame + "Materials/First"), "[ff0000]1[-][ae4a19]/4[-]");
	player.Click(frame + "Make");
	player.Pass(0.5f);
	EXPECT_EQ(player.Read("MaterialMessageBox/Root/Frame/Buy"), "3");
	server->RefuseNext(GSProto::CMD_ITEMBAG);
	player.Click("MaterialMessageBox/Root/Frame/Buy");
	player.Pass(1);
	EXPECT_EQ(Diamonds(), 20) << "what was refused costs nothing";
	EXPECT_EQ(Count(Shop), 1);

	player.Click(frame + "Make");
	player.Pass(0.5f);
	player.Click("MaterialMessageBox/Root/Frame/Buy");
	player.Pass(1.5f);
	EXPECT_EQ(Diamonds(), 17);
	EXPECT_EQ(Owned(Berries), 0);
	EXPECT_EQ(Count(219), 1);

	const int price = std::stoi(player.Read(frame + "SpeedUp"));
	player.Click(frame + "SpeedUp");
	player.Pass(0.5f);
	Save("speed_up");
	player.Click("MessageBox/Root/Frame/Right");
	player.Pass(1);
	EXPECT_GT(price, 3);
	EXPECT_EQ(Diamonds(), 17 - price);
	EXPECT_EQ(Count(220), 1);
	EXPECT_EQ(player.Read(frame + "Make"), "Collect");
}

TEST_F(Orders, TheNextCustomerWantsSomethingElseIfThereIsAnything)
{
	const auto order = [] { return CustomerOrders::CustomerOrder(Shop)->iOrderID; };
	RecordRef<PlayInfoData> profile = OwnProfile();
	EXPECT_EQ(order(), 901);
	CustomerOrders::DeleteOrder(AtWork);
	EXPECT_EQ(order(), 901) << "the only one at this level";
	profile->mPlayerLevel = 9;
	EXPECT_EQ(order(), 901) << "this customer still waits";
	for (int next : {903, 907, 903}) {
		CustomerOrders::DeleteOrder(Shop);
		EXPECT_EQ(order(), next);
	}
	EXPECT_FALSE(CustomerOrders::ShopOrderState(601));
	EXPECT_EQ(CustomerOrders::ShopOrderState(Shop)->mType, CustomerOrders::FenroOrderState_NoWork);

	profile->mPlayerLevel = 3;
	EXPECT_EQ(CustomerOrders::CustomerOrderElements(Shop), -1);
	Tap(Shop);
	EXPECT_FALSE(player.Sees("FenroOrder"));
}

// To have more berries than the customer wants is enough, too.
TEST_F(Orders, WhoeverHasEnoughForAnOrderIsShownItsCustomer)
{
	constexpr int order = 162, bowl = 855;
	LayOut({{{34, 21}, Shop}, {{31, 24}, bowl}});
	player.Pass(0.5f);
	const auto shown = [] { return TileMapEdit::GetBlockId(*CoinInfoPanel::JumpToFunction(order)); };
	EXPECT_EQ(shown(), Shop);
	Arrange([](GSProto::AccountAssets &assets) { AddToBag(assets, Berries, -6); });
	EXPECT_EQ(shown(), bowl);
	constexpr int bouquetAtWork = 219, bouquetDone = 220, cakeDone = 248;
	for (int goods : {bouquetAtWork, bouquetDone, cakeDone}) {
		LayOut({{{34, 21}, goods}, {{31, 24}, bowl}});
		player.Pass(0.5f);
		EXPECT_EQ(shown(), goods);
	}
}

TEST_F(Orders, WhoeverComesBackToFinishedGoodsIsAskedForSomethingElse)
{
	constexpr int BasketDone = 222;
	LayOut({{{34, 21}, BasketDone}});
	player.Pass(0.5f);
	OwnProfile()->mPlayerLevel = 9;
	Tap(BasketDone);
	player.Pass(0.5f);
	EXPECT_EQ(CustomerOrders::CustomerOrder(Shop)->iOrderID, 907);
}

TEST_F(Orders, TheBookKnowsAfterARestartHowFarABuildingIs)
{
	constexpr int BouquetAtWork = 219;
	for (const auto &[element, state] : {std::pair(BouquetAtWork, CustomerOrders::FenroOrderState_Cooking),
			 {Done, CustomerOrders::FenroOrderState_Finish}}) {
		LayOut({{{34, 21}, element}});
		player.Pass(0.5f);
		Restart();
		EXPECT_EQ(CustomerOrders::ShopOrderState(Shop)->mType, state) << element;
	}
}

TEST_F(Orders, OnTheDoorAndInTheOpenBookAnHourglassTurnsUntilTheGoodsAreReady)
{
	constexpr float OrderTime = 30;
	LayOut({{{34, 21}, AtWork}});
	OpenWindow(enFuncName_FenroOrderShop);
	player.Pass(1);
	const Object &shop = player.Find("FenroOrderShop").GetBelow<FenroOrderShopItemScript>()->GetObject();
	const Ref<Object> marks[] = {
		shop.Find("State"), UILogin::GetInstance().GetUITra("BottomRight/OrderShop/SpriteTip")};
	for (const Ref<Object> &mark : marks) {
		EXPECT_EQ(mark->Get<Sprite>()->SpriteName(), "shalou");
		EXPECT_NE(mark->LocalAngles().z, 0);
	}
	player.Pass(OrderTime);
	for (const Ref<Object> &mark : marks) {
		EXPECT_EQ(mark->Get<Sprite>()->SpriteName(), "gou");
		EXPECT_EQ(mark->LocalAngles().z, 0) << "upright";
	}
}

TEST_F(Orders, OnDaysOfQuickBuildingTheWindowTellsWhatItTakes)
{
	OwnProfile()->mPlayerLevel = 6;
	while (CurrentSpecialActivity().kind != eSAT_BuildSpeed)
		ServerClock::m_ServerTimeMS = ServerClock::m_ServerTimeMS + ServerClock::Day * 1000LL;
	Tap(Shop);
	EXPECT_EQ(player.Read(frame + "Time"), "00:00:24");
	player.Click(frame + "Make");
	player.Pass(1.3f);
	EXPECT_THAT(player.Read(frame + "Time"), testing::StartsWith("00:00:2"));
}

TEST_F(Orders, AnOrderInTheBookIsMarkedWhileItsNoteIsShown)
{
	const std::string order = "FenroOrderShop/Root/Frame/Orders/Container/Order";
	OpenWindow(enFuncName_FenroOrderShop);
	player.Pass(0.5f);
	player.Click("FenroOrderShop/Root/Bottom/Tabs/Tab2");
	player.Click(order);
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees("InfoShow") && player.Sees(order + "/Chosen"));
	player.Click("InfoShow/Close");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("InfoShow") || player.Sees(order + "/Chosen"));
}

TEST_F(Orders, WhatItTakesTellsWhereItIsToBeHadAndThePayWhatItIs)
{
	BeginLesson();
	Tap(Shop);
	player.Click(frame + "Materials/First");
	player.Pass(0.5f);
	EXPECT_EQ(player.Read("CoinInfoPanel/Root/Frame/Title"), "Berries");
	EXPECT_EQ(player.Read("CoinInfoPanel/Root/Frame/Count"), "6");
	player.Click("CoinInfoPanel/Root/Frame/Close");
	player.Pass(0.5f);
	player.Click(frame + "Rewards/First");
	player.Pass(0.3f);
	EXPECT_EQ(player.Read("InfoShow/Root/Label"), "Coins");

	TileMapEditorManager::instance->Elements()->CreateBlockNear({34, 23}, BerriesOnBoard);
	player.Click("InfoShow/Close");
	player.Pass(0.5f);
	player.Click(frame + "Materials/First");
	player.Pass(0.5f);
	player.Click("CoinInfoPanel/Root/Frame/Sources/Grid/Place");
	EXPECT_TRUE(player.PassUntil([] { return ShownMove::IsShown(); })) << "a finger shows where they grow";
}

TEST_F(Orders, WhoeverLacksMaterialsCanAlsoFindThem)
{
	Arrange([](GSProto::AccountAssets &assets) {
		assets.iArenaMoney = 400; // level 6, at which the second order comes
		TakeFromBag(assets, Berries, 5);
	});
	TileMapEditorManager::instance->Elements()->CreateBlockNear({34, 23}, BerriesOnBoard);
	BeginLesson();
	Tap(Shop);
	player.Click(frame + "Make");
	player.Pass(0.5f);
	player.Click("MaterialMessageBox/Root/Frame/Materials/MaterialItem");
	player.Pass(0.5f);
	EXPECT_EQ(player.Read("CoinInfoPanel/Root/Frame/Title"), "Berries");
	player.Click("CoinInfoPanel/Root/Frame/Sources/Grid/Place");
	EXPECT_TRUE(player.PassUntil([] { return ShownMove::IsShown(); })) << "a finger shows where they grow";
	EXPECT_FALSE(player.Sees("MaterialMessageBox") || player.Sees("FenroOrder"));
}

// No player is signed in, so the bag is empty.
TEST_F(ScreenTest, OrdersAreTidyInEveryLanguage)
{
	const std::vector<GSProto::AwardUnit> missing{{.iType = GSProto::enAwardType_Item, .iId = 5001, .iVal = 3},
		{.iType = GSProto::enAwardType_Item, .iId = 5002, .iVal = 2}};
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		const std::string &name = language->mLanguage;
		Preferences::SetInt("LanguageType", language->mID);
		FenroOrderScript::Open(903, 216, 0);
		Save("order_" + name);
		ExpectTidy(player.Find("FenroOrder/Root/Frame"), name);
		FenroOrderScript::Open(928, 246, 0);
		Save("order_much_" + name);
		EXPECT_EQ(player.Read("FenroOrder/Root/Frame/Rewards/First"), "x7") << "one place for all of a kind";
		EXPECT_FALSE(player.Sees("FenroOrder/Root/Frame/Rewards/Third"));
		FenroOrderScript::Open(903, 221, 3000);
		Save("order_at_work_" + name);
		FenroMaterialMessageBoxScript::Open(missing, {});
		Save("order_missing_" + name);
		EXPECT_EQ(player.Read("MaterialMessageBox/Root/Frame/Buy"), "5");
		ExpectTidy(player.Find("MaterialMessageBox/Root/Frame"), name);
		UIRootCacheManager::DoClear();
		player.Pass(0.1f);
	}
}

TEST_F(ScreenTest, AnOrderAtWorkShowsItsClockToTheLast)
{
	FenroOrderScript::Open(901, 217, 0.9f);
	player.Pass(0.5f);
	EXPECT_EQ(player.Read("FenroOrder/Root/Frame/Time"), "00:00:01");
}

TEST_F(HomeScreen, AnOrderInAListIsLockedUntilItsLevel)
{
	const Ref<Object> cell = AddChild(
		*FindObject("UIRootCache"), AssetBundleMgr::GetAssetObject(BundleKind::Ui, "FenroOrderItem").Template());
	const Ref<FenroOrderItemScript> order = cell->Get<FenroOrderItemScript>();
	OwnProfile()->mPlayerLevel = 5;
	order->SetDisplay(902, CustomerOrders::FenroOrderState_Ready);
	player.Pass(0.1f);
	EXPECT_EQ(player.Read("FenroOrderItem/Lock"), "Level 6");
	EXPECT_EQ(player.Read("FenroOrderItem/Materials/First"), "");
	Save("order_locked");
	OwnProfile()->mPlayerLevel = 6;
	order->SetDisplay(902, CustomerOrders::FenroOrderState_Cooking);
	EXPECT_FALSE(player.Sees("FenroOrderItem/Lock"));
	EXPECT_EQ(player.Read("FenroOrderItem/Materials/First"), "0/4");
}

TEST_F(HomeScreen, AnOrderInAListHasRoomForLargeSupplies)
{
	constexpr int OfThreeMaterials = 922;
	std::vector<ShopItemRef> bag;
	for (int material : {5001, 5004, 5006})
		bag.emplace_back(ShopItemInfo{.mID = material, .mOwnCount = 1234});
	OwnSystem<BagSystem>()->SetBagContiner(bag);
	OwnProfile()->mPlayerLevel = 50;
	const Ref<Object> cell = AddChild(
		*FindObject("UIRootCache"), AssetBundleMgr::GetAssetObject(BundleKind::Ui, "FenroOrderItem").Template());
	cell->Get<FenroOrderItemScript>()->SetDisplay(OfThreeMaterials, CustomerOrders::FenroOrderState_Ready);
	player.Pass(0.1f);
	Save("order_supplies");
	float end = cell->Get<Widget>()->LocalArea().left;
	for (const Ref<Object> &material : cell->Find("Materials")->Children()) {
		const Ref<Label> figure = material->GetBelow<Label>();
		EXPECT_THAT(figure->Text(), testing::StartsWith("1234/"));
		const Rect area = cell->ToLocal(figure->GetObject(), figure->LocalArea());
		EXPECT_GT(area.left, end) << figure->Text();
		end = area.right;
	}
	EXPECT_LT(end, cell->Get<Widget>()->LocalArea().right);
}
