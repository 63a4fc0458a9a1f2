#include "screens/economy/FenroStoreScript.h"

#include "config/CommonTexts.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "core/TimeManager.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "garden/BoardCounters.h"
#include "garden/OpenMap.h"
#include "model/ActivityManager.h"
#include "model/OncePack.h"
#include "model/OwnPlayer.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "platform/AdManager.h"
#include "screens/economy/FenroStoreItemScript.h"
#include "screens/economy/GiftGoods.h"
#include "screens/economy/GiftOffers.h"
#include "ui/Countdown.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(FenroStoreScript, Open, mItem, mGrid, mLabelDes, mLabelTitle, mGuideObj)

namespace {
// Numbers of texts: the title and the line of each page.
constexpr int EnergyTitle = 512, EnergyLine = 513, DiamondTitle = 913, DiamondLine = 914;

std::int64_t NowInMs()
{
	return ServerClock::GetWallTimeS() * 1000;
}

const char *EnergyNoteOf(bool isMain)
{
	return isMain ? LocalConstKey::FenroGold2EnergyBuyTime : LocalConstKey::FenroActivityGold2EnergyBuyTime;
}

int BoughtToday(bool isMain)
{
	return goldToEnergy::CountOfToday(PlayerNotes::Get(EnergyNoteOf(isMain)), NowInMs());
}
}

void FenroStoreScript::Open(int type)
{
	if (type == FenroStoreType_Energy && OpenMap::IsActivityMap() && ActivityManager::GetCurrentMapActivityID() < 0)
		return SampleTipsSgl::Open(TextOf(CommonText::FestivalOver), TipsType::Warn); // energy is lost with the map
	const Ref<FenroStoreScript> window = UIRootCacheManager::GetFunc<FenroStoreScript>();
	if (!window)
		return;
	window->isWaitingReward = false;
	window->mType = type;
	window->Show();
	Countdown::Of(*window).RunToMidnight(Bind<&FenroStoreScript::CountDay>(window.Get()));
}

int FenroStoreScript::GetCurrencyGold2EnergyUnit(bool isMain)
{
	return goldToEnergy::GoldForOne(BoughtToday(isMain));
}

void FenroStoreScript::SetGold2EnergyNum(int iAddNum, bool isMain)
{
	PlayerNotes::Set(EnergyNoteOf(isMain), goldToEnergy::Note(BoughtToday(isMain) + iAddNum, NowInMs()));
}

void FenroStoreScript::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_ITEMBAG, Bind<&FenroStoreScript::HandleAssetsEvent>(this));
	events.SubscribeEvent(EVENT_GLOBAL_CMD_QUERY_ASSETS, Bind<&FenroStoreScript::HandleAssetsEvent>(this));
	events.SubscribeEvent(EVENT_UI_FENROSTORE_BUY_FINISH, Bind<&FenroStoreScript::HandleBuyFinishEvent>(this));
	events.SubscribeEvent(EVENT_GLOBAL_AD_WATCHED, Bind<&FenroStoreScript::HandleAdWatchedEvent>(this));
	events.SubscribeEvent(EVENT_GLOBAL_AD_CLOSED, Bind<&FenroStoreScript::HandleAdCloseEvent>(this));
	events.SubscribeEvent(EVENT_BUY_PRODUCT_FINISH, Bind<&FenroStoreScript::HandleBuyProductFinishEvent>(this));
}

void FenroStoreScript::Show()
{
	const LocManager &texts = LocManager::GetInstance();
	const bool isEnergy = mType == FenroStoreType_Energy;
	mLabelTitle->SetText(texts.GetText(isEnergy ? EnergyTitle : DiamondTitle));
	mLabelDes->SetText(texts.GetText(isEnergy ? EnergyLine : DiamondLine));
	isEnergy ? SetDisplay() : SetDisplayDiamond();
}

void FenroStoreScript::SetDisplay()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return ShowRows({});
	const bool isMain = OpenMap::IsMainGame();
	mHasFilm = AdManager::GetInstance().IsEnergyAdReady(isMain);
	const bool hasFreeEnergy = OpenFunctions::isFunctionOpen(GuideFunctionOpen_FreeEnergy);
	ShowRows(EnergyRows({.map = OpenMap::m_MapMode,
		.level = profile->mPlayerLevel,
		.gold = BoardCounters::GetInstance().Get(eP_Gold),
		.goldForOne = GetCurrencyGold2EnergyUnit(isMain),
		.hasFreeEnergy = hasFreeEnergy,
		.wheelSeconds = int(TimeManager::GetInstance().GetLeftTimeById(TimeEventDef::Event_HealthyExpireTime)),
		.hasFilm = mHasFilm}));
	if (isMain && !hasFreeEnergy)
		PointTo(Rows().front()->RewardButton());
}

void FenroStoreScript::SetDisplayDiamond()
{
	std::vector<FenroStoreData> packs;
	for (const auto &row : ShopFactory::GetInstance().GetAllStoreItemList())
		if (row->mType == DiamondPack)
			packs.push_back({.type = FenroStoreTypeItem_TopUp,
				.mTextureIcon = row->mIcon,
				.mLabelName = TextOf(row->mNameLocID),
				.mReward = {.iType = GSProto::enAwardType_Item, .iId = CounterItem::Diamonds, .iVal = row->mValue},
				.mStrStoreID = row->mID,
				.mSaleState = row->mDesLocID2 > 0 ? TextOf(row->mDesLocID2) : "",
				.mWorth = IsForNothing(row->mID) ? "" : row->mTipName});
	ShowRows(packs);
}

void FenroStoreScript::ShowRows(const std::vector<FenroStoreData> &rows)
{
	mGuideObj->SetParent(GetObject());
	mGuideObj->SetActive(false);
	const std::vector<Ref<FenroStoreItemScript>> shown = Rows();
	const auto typeOf = [](const auto &row) { return row->Data().type; };
	if (std::ranges::equal(rows, shown, {}, &FenroStoreData::type, typeOf)) {
		for (std::size_t i = 0; i < rows.size(); i++)
			shown[i]->SetDisplay(rows[i]); // a new row would lose a tap that has just begun
		return;
	}
	for (const Ref<FenroStoreItemScript> &old : shown)
		DestroyNow(old->GetObject());
	for (const FenroStoreData &row : rows) {
		const Ref<Object> item = AddChild(mGrid->GetObject(), *mItem);
		item->SetActive(true);
		item->Get<FenroStoreItemScript>()->SetDisplay(row);
	}
	mGrid->LayOut();
}

std::vector<Ref<FenroStoreItemScript>> FenroStoreScript::Rows() const
{
	return mGrid->GetObject().GetAllBelow<FenroStoreItemScript>();
}

void FenroStoreScript::PointTo(const Ref<Object> &button)
{
	mGuideObj->SetParent(*button);
	mGuideObj->SetLocalPosition({});
	mGuideObj->SetActive(true);
	mGuideObj->GetBelow<Animator>()->Play("FingerClick");
}

void FenroStoreScript::HideFinger()
{
	if (const Ref<FenroStoreScript> window = UIRootCacheManager::GetFuncNoCreate<FenroStoreScript>())
		window->mGuideObj->SetActive(false);
}

// Updates the rows at midnight, when the price of energy falls back, and when a video has come or gone.
void FenroStoreScript::CountDay(int left)
{
	if (left == 0 || mHasFilm != AdManager::GetInstance().IsEnergyAdReady(OpenMap::IsMainGame()))
		HandleAssetsEvent();
}

void FenroStoreScript::HandleAssetsEvent()
{
	if (mType == FenroStoreType_Energy)
		SetDisplay();
}

void FenroStoreScript::HandleAdWatchedEvent()
{
	isAdGetEnergy = isWaitingReward = true;
}

void FenroStoreScript::HandleAdCloseEvent()
{
	if (isAdGetEnergy)
		AddEnergy(); // at once, for the game may end
}

void FenroStoreScript::AddEnergy()
{
	isWaitingReward = false;
	if (!std::exchange(isAdGetEnergy, false))
		return;
	AdManager::GetInstance().ResetAdCD(OpenMap::IsMainGame() ? "EnergyAdShow" : "ActivityEnergyAdShow");
	for (const Ref<FenroStoreItemScript> &row : Rows())
		if (row->Data().type == FenroStoreTypeItem_AdGift) {
			const FenroStoreData data = row->Data();
			row->AddEnergy();
			return GlobalEventManager::GetInstance().SetEvent(EVENT_UI_FENROSTORE_BUY_FINISH, data);
		}
}

void FenroStoreScript::HandleBuyFinishEvent(const FenroStoreData &bought)
{
	if (bought.isNeedGift && OpenMap::IsMainGame() && OncePack::Energy.IsDue()) {
		OncePack::Energy.NoteOffer();
		CloseUI();
		FenroBuyLandScript::OpenByStoreID(OncePack::Energy.product, 0);
	}
	SetDisplay();
}

void FenroStoreScript::HandleBuyProductFinishEvent(const EventArgs_Buy_Product_Finish &bought)
{
	if (!bought.bIsOk)
		return;
	SampleTipsSgl::OpenGoodNews(TextOf(CommonText::Thanks));
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(bought.mProductID);
	if (!row || row->mType != DiamondPack)
		return;
	for (const Ref<FenroStoreItemScript> &pack : Rows())
		if (pack->Data().mStrStoreID == bought.mProductID)
			ShopFactory::NotifyUIPropChanged(eP_Diamond, row->mValue, pack->GetObject().Position());
	GlobalEventManager::GetInstance().SetEvent(EVENT_TUVO_RIRSTREWARD_BTN);
}

void FenroStoreScript::CloseUI()
{
	if (!isWaitingReward)
		FenroUI::CloseUI();
}
