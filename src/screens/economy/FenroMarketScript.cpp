#include "screens/economy/FenroMarketScript.h"

#include "board/Reached.h"
#include "board/ShopElements.h"
#include "board/TileMapEditorManager.h"
#include "config/CommonTexts.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "config/enGlobal.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/NumberLists.h"
#include "core/ServerClock.h"
#include "engine/Text.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/WidgetTouch.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/OpenMap.h"
#include "model/ActivityManager.h"
#include "model/BagSystem.h"
#include "model/Ledger.h"
#include "model/MarketGoods.h"
#include "model/OncePack.h"
#include "model/OwnPlayer.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "model/TankSystem.h"
#include "screens/economy/FenroMarketItem3Script.h"
#include "screens/economy/ShopGoods.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "tutorial/GuideManager.h"
#include "ui/Countdown.h"
#include "ui/PriceFigure.h"
#include "ui/UITabList.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(FenroMarketScript, Open, mGoldObj, mMaterailObj, mBuildMaterialObj, mSpecialObj, mDecorationObj, mPropObj,
	mStoreObj, mTabList, mUpdateObj, mLabelTime, mLabelUpdateDiamond, mItem, mGiftItem, mGiftItem2, OnBuyUpdateClick)

namespace {
constexpr int GiftKind = 3; // a value of StoreItem::mType
constexpr int NothingSold = 63214;

enum class Pick { ByLevel, LastFound, OfTheDay };

constexpr int BeginnersLevel = 4; // the last level for beginners

// The stall with tools shows once the player has found one of these.
constexpr int ToolElements[] = {7337, 7377, 7417, 7457, 7496, 7536};

std::string NoteOf(const char *stall, int column)
{
	return "FenroMarketShopID" + std::string(stall) + std::to_string(column);
}

std::vector<int> StallsOfMap()
{
	switch (OpenMap::m_MapMode) {
	case eMM_MainGame:
		return {FenroMarket_Gold, FenroMarket_Material, FenroMarket_BuildMaterial, FenroMarket_Special,
			FenroMarket_Prop, FenroMarket_Store};
	case eMM_Instancing1:
		return {FenroMarket_Gold, FenroMarket_InstanceShop, FenroMarket_Decoration, FenroMarket_Store};
	case eMM_ActivityMap:
		if (ActivityManager::GetCurrentMapActivityID() < 0)
			return {FenroMarket_Gold}; // the festival is over: anything else would be lost with its map
		return {FenroMarket_Gold, FenroMarket_ActivityShop, FenroMarket_Store};
	default:
		return {};
	}
}

const char *GiftNote()
{
	return OpenMap::IsMainGame() ? LocalConstKey::FenroNewShopGift : LocalConstKey::FenroNewInstanceShopGift;
}

bool IsFound(int shopId)
{
	const auto &row = ShopFactory::GetInstance().GetShopItem(shopId);
	return !row || !FoundElements::IsElementLocked(row->mItemID);
}

bool IsOfMap(const QVGame::StoreItem &row)
{
	switch (row.mGiftShowScene) {
	case -1:
		return false;
	case 0:
		return OpenMap::m_MapMode == eMM_MainGame;
	case 1:
		return OpenMap::m_MapMode == eMM_Instancing1;
	case 3:
		return OpenMap::m_MapMode == eMM_ActivityMap;
	default:
		return true;
	}
}

// The packs on sale now. Their stall is there as long as there are any.
std::vector<RecordRef<QVGame::StoreItem>> GiftsForSale()
{
	std::vector<marketGoods::Gift> gifts;
	for (const auto &row : ShopFactory::GetInstance().GetAllStoreItemList()) {
		if (row->mType != GiftKind || !IsOfMap(*row))
			continue;
		const OncePack *once = OncePack::Find(row->mID);
		gifts.push_back({.row = row,
			.isDue = ShopFactory::CheckCondition(row->mGiftConditions) && ShopFactory::CheckGiftStoreTime(row->mID),
			.isOwned = bool(BagSystem::GetBagItemInfo(row->mGameItem)),
			.isReminder = once && once->LiesInMarket()});
	}
	return marketGoods::ShownGifts(gifts);
}
}

struct FenroMarketScript::Stall {
	const char *name; // the stall's name in notes on this device
	const char *icon;
	int title;
	Ref<Object> FenroMarketScript::*page;
	Pick pick = Pick::ByLevel;
	bool isRenewed = true; // whether the stock is renewed each day, and at once for diamonds
	std::vector<int> counters = {CounterItem::Diamonds, CounterItem::Gold};
};

const FenroMarketScript::Stall FenroMarketScript::stalls[] = {
	{"FenroMarket_Gold", "ic_gold", 322, &FenroMarketScript::mGoldObj, Pick::ByLevel, false},
	{"FenroMarket_Material", "icon_flower", 393, &FenroMarketScript::mMaterailObj},
	{"FenroMarket_BuildMaterial", "icon_book", 397, &FenroMarketScript::mBuildMaterialObj, Pick::LastFound, true,
		{CounterItem::Diamonds, CounterItem::Gold, CounterItem::MagicSticks}},
	{"FenroMarket_Special", "star", 398, &FenroMarketScript::mSpecialObj, Pick::ByLevel, true,
		{CounterItem::Diamonds, CounterItem::Gold, CounterItem::MagicSticks}},
	{"FenroMarket_InstanceShop", "star", 398, &FenroMarketScript::mSpecialObj},
	{"FenroMarket_Store", "icon_gift", 2115, &FenroMarketScript::mStoreObj, Pick::ByLevel, false},
	{"FenroMarket_ActivityShop", "star", 398, &FenroMarketScript::mSpecialObj},
	{"FenroMarket_Decoration", "icon_home", 2116, &FenroMarketScript::mDecorationObj, Pick::OfTheDay, true,
		{CounterItem::Diamonds, CounterItem::Gold, CounterItem::Conch, CounterItem::Clover, CounterItem::Flower}},
	{"FenroMarket_Prop", "icon_tools", 2195, &FenroMarketScript::mPropObj, Pick::OfTheDay, true,
		{CounterItem::Diamonds, CounterItem::Gold, CounterItem::Conch, CounterItem::Clover, CounterItem::Flower}},
};

void FenroMarketScript::Open(int fenroMarket)
{
	if (GuideManager::GetInstance().HidesMapScreen())
		return;
	const Ref<FenroMarketScript> window = UIRootCacheManager::GetFunc<FenroMarketScript>();
	if (!window)
		return;
	if (!window->mIsFilled)
		window->Fill();
	window->ShowTabs(GuideManager::GetInstance().LeadsToFreeChest() ? int(FenroMarket_Special) : fenroMarket);
}

int FenroMarketScript::LeftCountShopItem(int iShopID)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const auto &row = ShopFactory::GetInstance().GetShopItem(iShopID);
	const bool isKnown = profile && row && std::ranges::any_of(profile->mShopItemList, [=](const auto &bought) {
		return bought->iProductID == iShopID;
	});
	return isKnown ? shopGoods::LeftOf(*row) : 1;
}

bool FenroMarketScript::isGetFreeChest()
{
	return HasFreeChest(OpenMap::m_MapMode);
}

bool FenroMarketScript::HasFreeChest(int map)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return false;
	switch (map) {
	case eMM_MainGame:
		return LeftCountShopItem(profile->mPlayerLevel > BeginnersLevel ? HomeChest : BeginnersChest) > 0;
	case eMM_Instancing1:
		return LeftCountShopItem(IslandChest) > 0;
	case eMM_ActivityMap:
		return ActivityManager::GetCurrentMapActivityID() >= 0 && LeftCountShopItem(FestivalChest) > 0;
	default:
		return false;
	}
}

bool FenroMarketScript::isNewGift()
{
	return PlayerNotes::Get(GiftNote()) == "true" && !GiftsForSale().empty();
}

Vec3 FenroMarketScript::GetFreeChestPosition(bool isBtnPosition, bool isWorldPosition)
{
	const Ref<FenroMarketScript> market = UIRootCacheManager::GetFuncNoCreate<FenroMarketScript>();
	if (!market)
		return {};
	const std::vector<int> chests =
		OpenMap::IsMainGame() ? std::vector<int>{BeginnersChest, HomeChest} : std::vector<int>{IslandChest};
	const auto cells = market->CellsOf(stalls[FenroMarket_Special]);
	for (int chest : chests)
		for (const Ref<FenroMarketItemScript> &cell : cells)
			if (cell->ShopID() == chest) {
				const Object &target = isBtnPosition ? *cell->BuyButton() : cell->GetObject();
				return isWorldPosition ? target.Position() : target.LocalPosition();
			}
	return {};
}

void FenroMarketScript::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(
		EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, Bind<&FenroMarketScript::HandleBuyShopFinishEvent>(this));
	events.SubscribeEvent(EVENT_BUY_PRODUCT_FINISH, Bind<&FenroMarketScript::HandleBuyProductFinishEvent>(this));
	events.SubscribeEvent(EVENT_REMOVE_SHOPITEM, Bind<&FenroMarketScript::HandleAssetsEvent>(this));
	events.SubscribeEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&FenroMarketScript::HandleAssetsEvent>(this));
	events.SubscribeEvent(EVENT_SHOP_GIFT_RED, Bind<&FenroMarketScript::HandleShopGiftRedEvent>(this));
}

void FenroMarketScript::Fill()
{
	mIsFilled = true;
	for (int type : StallsOfMap())
		if (type == FenroMarket_Store)
			SetStoreGrid();
		else if (IsShown(type))
			SetGrid(stalls[type]);
	Countdown::Of(*mLabelTime).RunToMidnight(Bind<&FenroMarketScript::CountDown>(this));
	PriceFigure::Of(*mLabelUpdateDiamond).Show(shopGoods::PriceOfRenewal());
}

bool FenroMarketScript::IsShown(int type) const
{
	if (type == FenroMarket_Store)
		return mHasGifts;
	if (type == FenroMarket_Prop)
		return std::ranges::any_of(ToolElements, [](int element) {
			return ElementFactory::GetInstance().ElementItem(element) && !FoundElements::IsElementLocked(element);
		});
	return true;
}

void FenroMarketScript::SetGrid(const Stall &stall)
{
	const RecordRef<QVGame::FenroMaketItem> &row = ShopFactory::GetInstance().GetFenroMaketItemByType(&stall - stalls);
	if (!row)
		return;
	Grid &grid = *(this->*stall.page)->Find("Container")->Get<Grid>();
	const std::vector<int> levels = Global::SplitToIntArray(row->mOpenOrder, '#');
	for (int column = 0; column < int(levels.size()); column++) {
		if (reached::Level() < levels[column]) {
			AddCell(stall, grid, {.iUnLockLevel = levels[column]});
			continue;
		}
		FenroMarketItemData data{.iShopID = PickGoods(stall, column, ShopFactory::GetFenroMaketCell(*row, column + 1))};
		const auto &goods = ShopFactory::GetInstance().GetShopItem(data.iShopID);
		// A part of a shop building is replaced by the same part of the first such building that does not stand yet.
		if (&stall == &stalls[FenroMarket_Special] && goods && goods->mItemType == GSProto::enShopItemType_Element)
			data.iElementID = ModifyFenroShopElementId(goods->mItemID);
		if (data.iShopID > 0 && data.iElementID >= 0)
			AddCell(stall, grid, data);
	}
	grid.LayOut();
}

int FenroMarketScript::PickGoods(const Stall &stall, int column, const std::string &goods)
{
	if (stall.pick == Pick::ByLevel)
		return marketGoods::ByLevel(goods, reached::Level(), IsFound);
	if (stall.pick == Pick::LastFound)
		return marketGoods::LastFound(goods, IsFound);
	const std::string name = NoteOf(stall.name, column);
	if (const auto known = marketGoods::ReadNote(PlayerNotes::Get(name), ServerClock::GetWallTimeS()))
		return *known;
	PlayerNotes::Set(name, marketGoods::NewNote(goods, ServerClock::GetWallTimeS()));
	return marketGoods::ReadNote(PlayerNotes::Get(name), ServerClock::GetWallTimeS()).value_or(0);
}

void FenroMarketScript::AddCell(const Stall &stall, Grid &grid, const FenroMarketItemData &data)
{
	const Ref<Object> cell = AddChild(grid.GetObject(), *mItem);
	cell->SetName("Goods" + ToText(data.iShopID));
	cell->SetActive(true);
	cell->Get<FenroMarketItemScript>()->SetDisplay(FenroMarket(&stall - stalls), data);
}

std::vector<Ref<FenroMarketItemScript>> FenroMarketScript::CellsOf(const Stall &stall) const
{
	return (this->*stall.page)->GetAllBelow<FenroMarketItemScript>();
}

void FenroMarketScript::UpdateDisplay()
{
	for (const Ref<FenroMarketItemScript> &cell : GetObject().GetAllBelow<FenroMarketItemScript>())
		cell->UpdateDisplay();
}

void FenroMarketScript::SetStoreGrid()
{
	Object &container = *mStoreObj->Find("Container");
	for (const Ref<FenroMarketItem3Script> &old : container.GetAllBelow<FenroMarketItem3Script>())
		Destroy(old->GetObject());
	const auto shown = GiftsForSale();
	for (const auto &row : shown) {
		const Ref<Object> cell = AddChild(container, row->mGiftShowType == 1 ? *mGiftItem2 : *mGiftItem);
		cell->SetActive(true);
		cell->Get<FenroMarketItem3Script>()->SetDisplay(row->mID);
	}
	container.Get<Grid>()->LayOut();
	mHasGifts |= !shown.empty(); // whoever takes the last one stays where he is
}

void FenroMarketScript::ShowTabs(int fenroMarket)
{
	std::vector<int> shown = StallsOfMap();
	std::erase_if(shown, [this](int type) { return !IsShown(type); });
	mTabList->SetTabList(shown);
	if (!std::ranges::count(shown, fenroMarket))
		fenroMarket = shown.empty() ? 0 : shown[0];
	mTabList->SetDisplay(fenroMarket, Bind<&FenroMarketScript::OnTuvoShopTabStateChange>(this));
}

void FenroMarketScript::OnTuvoShopTabStateChange(UITabListItem &tab, bool bSelected)
{
	const Stall &stall = stalls[tab.mIndex];
	tab.mTitle->SetText(TextOf(stall.title));
	tab.mSpriteIcon->SetSprite(stall.icon);
	tab.mSprite->SetSprite(bSelected ? "side_tab_on" : "side_tab");
	tab.mSprite->depth = bSelected ? 2 : 1;
	if (!bSelected)
		return;
	marketType = tab.mIndex;
	for (const Stall &other : stalls)
		(this->*other.page)->SetActive(other.page == stall.page);
	UpdateDisplay(); // a new day may have begun while another stall was open
	mUpdateObj->SetActive(stall.isRenewed);
	if (marketType == FenroMarket_Store) {
		PlayerNotes::Set(GiftNote(), "false");
		GlobalEventManager::GetInstance().SetEvent(EVENT_SHOP_GIFT_RED);
	}
	TuvoCurrencyPropertyScript::ShowItems(GetObject(),
		marketType == FenroMarket_Store && OpenMap::IsMainGame()
			? std::vector<int>{CounterItem::Diamonds, CounterItem::Gold, CounterItem::MagicSticks, CounterItem::Energy}
			: stall.counters);
	ShowDots();
	PlayGridStartAnimation(stall);
	CancelCalls<&FenroMarketScript::CheckGuide>();
	if (marketType == FenroMarket_Special)
		CallLater<&FenroMarketScript::CheckGuide>(0.5f);
	else if (GuideManager::GetInstance().LeadsToFreeChest()) // the finger at the free chest would point at other goods
		GuideManager::GuideJumpStep(enGuide_GuideOpenChest, 3);
}

// Marks the tabs of the free chest and of the gifts when they have something new, unless their stall is open.
void FenroMarketScript::ShowDots()
{
	for (const Ref<UITabListItem> &tab : mTabList->mListItem) {
		const int type = tab->mIndex;
		const bool hasChest =
			type == FenroMarket_Special || type == FenroMarket_InstanceShop || type == FenroMarket_ActivityShop;
		const bool hasNews = hasChest ? isGetFreeChest() : type == FenroMarket_Store && isNewGift();
		if (const Ref<Object> dot = tab->GetObject().Find("SpriteRed"))
			dot->SetActive(hasNews && type != marketType);
	}
}

// The first time that a stall opens, its goods come one by one.
void FenroMarketScript::PlayGridStartAnimation(const Stall &stall)
{
	const bool isKnown = std::exchange(isSeen[&stall - stalls], true);
	Object &container = *(this->*stall.page)->Find("Container");
	constexpr float lastBegins = 0.15f, each = 0.15f;
	for (int i = 0; i < container.ChildCount(); i++) {
		auto &growth = container.Child(i).GetOrAdd<ScaleTween>();
		growth.from = Vec3(isKnown ? 1 : 0);
		growth.delay = isKnown ? 0 : lastBegins * i / container.ChildCount();
		growth.duration = each;
		growth.Restart();
	}
}

void FenroMarketScript::CountDown(int left)
{
	mLabelTime->SetText(timeTexts::HHMMSS(left));
	if (left > 0)
		return;
	TankSystem::SendQueryAssetsRequest(); // what was sold out can be bought again
	for (int type : StallsOfMap())
		if (stalls[type].pick == Pick::OfTheDay && IsShown(type))
			LayOutAnew(stalls[type]);
}

void FenroMarketScript::CheckGuide()
{
	GuideManager::GetInstance().GuideStepFinish(enGuide_GuideOpenChest, 3);
}

void FenroMarketScript::OnBuyUpdateClick()
{
	if (WidgetTouch::IsInHaste())
		return; // a second tap: the goods are new by now, and the player would read that none was sold
	const Stall &stall = stalls[marketType];
	std::vector<int> sold;
	for (const Ref<FenroMarketItemScript> &cell : CellsOf(stall))
		if (shopGoods::CanRenew(cell->ShopID()))
			sold.push_back(cell->ShopID());
	if (sold.empty() && stall.pick != Pick::OfTheDay)
		return SampleTipsSgl::Open(TextOf(NothingSold));
	Deal renewal;
	if (stall.pick == Pick::OfTheDay) {
		renewal.deed = &newGoods;
		renewal.about = ToText(marketType);
		for (const Ref<FenroMarketItemScript> &cell : CellsOf(stall))
			renewal.about += "#" + ToText(cell->ShopID());
	}
	shopGoods::Renew(sold, renewal);
}

// Draws new random goods for a stall, even if the market has been closed meanwhile. "8#591#594" is the stall and its
// old goods.
bool FenroMarketScript::ChooseAnew(const std::string &goods)
{
	const std::vector<int> old = Global::SplitToIntArray(goods, '#');
	const auto &row = ShopFactory::GetInstance().GetFenroMaketItemByType(old.at(0));
	for (int column = 1; row && column < int(old.size()); column++) {
		const std::string all = ShopFactory::GetFenroMaketCell(*row, column);
		PlayerNotes::Set(NoteOf(stalls[old[0]].name, column - 1),
			marketGoods::NewNote(all, ServerClock::GetWallTimeS(), old[column]));
	}
	if (const Ref<FenroMarketScript> window = UIRootCacheManager::GetFuncNoCreate<FenroMarketScript>())
		window->LayOutAnew(stalls[old[0]]);
	return true;
}
const Deed FenroMarketScript::newGoods("new goods in the market", &FenroMarketScript::ChooseAnew, Deed::Anywhere);

void FenroMarketScript::LayOutAnew(const Stall &stall)
{
	for (const auto &old : (this->*stall.page)->GetAllBelow<FenroMarketItemScript>(true)) // another stall may be open
		Destroy(old->GetObject());
	SetGrid(stall);
}

void FenroMarketScript::HandleBuyShopFinishEvent(const EventArgs_Buy_ShopItem_Finish &bought)
{
	if (bought.shopType == EventArgs_Buy_ShopItem_Finish::enVornShopItemType_VAULT)
		return;
	if (GuideManager::GetInstance().LeadsToFreeChest()) {
		CloseUI();
		GuideManager::GuideJumpStep(enGuide_GuideOpenChest, 6);
	}
	UpdateDisplay();
}

void FenroMarketScript::HandleBuyProductFinishEvent(const EventArgs_Buy_Product_Finish &bought)
{
	if (!bought.bIsOk)
		return;
	SampleTipsSgl::OpenGoodNews(TextOf(CommonText::Thanks));
	SetStoreGrid();
	ShowTabs(marketType);
}

// Closes the market. The tutorial about the chest then goes on with a chest on the board, or else points at the market
// again.
void FenroMarketScript::CloseUI()
{
	CancelAllCalls();
	if (GuideManager::GetInstance().mCurrentGuide == enGuide_GuideOpenChest)
		GuideManager::GetInstance().GuideJumpStep(enGuide_GuideOpenChest, 2);
	FenroUI::CloseUI();
}
