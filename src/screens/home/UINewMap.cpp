#include "screens/home/UINewMap.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "board/UsedElements.h"
#include "config/CommonTexts.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "config/WelfareFactory.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "elements/TimerOutputClickable.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/input/Touches.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/ProgressBar.h"
#include "garden/OpenMap.h"
#include "garden/rules/Search.h"
#include "login/NewElements.h"
#include "model/ActivityManager.h"
#include "model/ActivityTrack.h"
#include "model/BackgroundMusic.h"
#include "model/BagSystem.h"
#include "model/LevelRewards.h"
#include "model/OpenFunctions.h"
#include "model/ShopFactory.h"
#include "platform/AdManager.h"
#include "screens/economy/FenroBuyMonthCardScript.h"
#include "screens/economy/FenroChestMessageBoxScript.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/economy/GiftOffers.h"
#include "screens/home/ActivityHelpScripts.h"
#include "screens/home/ConsentScripts.h"
#include "screens/home/CounterFlight.h"
#include "screens/home/FenroActivityBtnScript.h"
#include "screens/home/FenroActivityRewardScripts.h"
#include "screens/home/FenroMapSelectScript.h"
#include "screens/home/FenroPlayerUpgradeScript.h"
#include "screens/home/FenroSetUpScript.h"
#include "screens/home/FoundCard.h"
#include "screens/home/ScreenParts.h"
#include "screens/home/TuvoCurrencyPropertyItemScript.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "screens/home/UIBubblesScript.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "ui/LevelProgressScript.h"
#include "ui/UICommonGoldAnimationSgl.h"
#include "ui/UIMessageBoxSgl.h"
#include "windows/HeldTasks.h"
#include "windows/Pause.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

DESCRIBE(UINewMap, mCurrencyProperty, mExpTra, mLabelNum, mLabelTaskValue, mProgress, mMapActivity, OnBackClick,
	OpenShop, OpenWikepedia, OpenSettingClick, OnReceiveClick, OnActiviyGiftClick, OnCornGiftClick, OnCornGiftAdClick)

namespace {
constexpr int Present = 7906; // the element that 30 tasks earn
constexpr int Hunter = 7341;
constexpr int HunterTalk = 55;
constexpr int DecorationCard = 7302;
constexpr int AboutPresents = 6;                                       // a row of the table "NoticeBox"
constexpr int RewardsAtHome = 64501, StayHere = 64502, GoHome = 64503; // numbers of texts
constexpr int Day = 86400;                                             // seconds
constexpr char CornGift[] = "com.kestrolan.fenro.pack28";
constexpr char CornAd[] = "CornAd";

// Returns the island's level; 0 until the server has told the experience.
int CurrentLevel()
{
	const BoardCounters &counters = BoardCounters::GetInstance();
	return counters.IsKnown(eP_InstanceExp)
			   ? PlayerFactory::GetInstance().GetInstanceLevelByTotalExp(counters.Get(eP_InstanceExp))
			   : 0;
}
}

void UINewMap::OnStart()
{
	Listen();
	PlayRandomBGM();
	mCurrencyProperty->SetDisplay(TuvoCurrencyPropertyScript::ItemsOf(OpenMap::m_MapMode));
	TakeCounters();
	SetNewElemetnState();
	SetShopRedState();
	SetBackRedState();
	CheckCornAdvertisingState();
	CheckCornGiftState();
	FenroNeedGDPRTipScript::Open();
	const bool isFestival = OpenMap::IsActivityMap();
	screenParts::Show(GetObject(), "TopLeft/PlayInfo", !isFestival);
	screenParts::Show(GetObject(), "TopLeft/Reward", !isFestival);
	if (isFestival)
		BeginFestival();
	ShowAround();
}

// Shows the player, in his pauses, what there is to do, one thing after the other.
Routine UINewMap::ShowAround()
{
	const auto pauses = [] { return GuideManager::GetInstance().mCurrentGuide == enGuide_GuideMax && Pause::IsOn(); };
	co_await Until([] { return TheBoard() != nullptr; });
	// Asked now, as he may begin before he pauses.
	const bool isNewcomer = BoardCounters::GetInstance().Get(eP_ActivityInstanceExp) == 0;
	GuideManager::GetInstance().CheckGuide();
	co_await Until(pauses);
	if (const int festival = OpenMap::IsActivityMap() ? ActivityManager::GetCurrentMapActivityID() : -1;
		festival >= 0 && isNewcomer &&
		IsNewRound("FenroKnownFestival", ActivityManager::GetInstance().GetActivityLeftTime(festival)))
		FenroActivityHelpScript::OpenFor(festival);
	co_await Until(pauses);
	GreetWithHunter();
}

void UINewMap::TakeCounters()
{
	mInstanceTaskNum = BoardCounters::GetInstance().Get(eP_InstanceTask);
	mLevel = CurrentLevel();
	if (mLevel > 0 && OpenMap::IsInstanceGame())
		mLevel -= (*levelRewards::unseen)[false];
	CheckNewLevel();
	mExpTra->SetDisplay();
	UpdateTaskState();
}

void UINewMap::HandleAssetsEvent()
{
	if (mLevel == 0)
		TakeCounters();
	SetShopRedState();
}

void UINewMap::Listen()
{
	const EventListener events[] = {
		{EVENT_UI_PROPERTY_REFRESH, Bind<&UINewMap::HandlePropertyEvent>(this)},
		{EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&UINewMap::HandleAssetsEvent>(this)},
		{EVENT_CLICK_BLOCK_CONFIRM, Bind<&UINewMap::HandleClickBlockConfirm>(this)},
		{EVENT_MAP_FOUND_NEW_BLOCK, Bind<&UINewMap::HandleNewElementEvent>(this)},
		{EVENT_MAP_EDIT_RESOURCE_COLLECT, Bind<&UINewMap::HandleResourceCollectEvent>(this)},
		{EVENT_SHOP_GIFT_RED, Bind<&UINewMap::HandleShopGiftEvent>(this)},
		{EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, Bind<&UINewMap::HandleShopGiftEvent>(this)},
		{EVENT_BUY_PRODUCT_FINISH, Bind<&UINewMap::HandleBuyProductEvent>(this)},
		{EVENT_SHOP_REFRESH, Bind<&UINewMap::HandleShopGiftEvent>(this)},
		{EVENT_GLOBAL_AD_CHANGED, Bind<&UINewMap::HandleAdEvent>(this)},
	};
	for (const EventListener &listener : events)
		GlobalEventManager::GetInstance().SubscribeEvent(listener);
}

// A hunter on the island greets the player, once.
void UINewMap::GreetWithHunter()
{
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	if (OpenFunctions::isFunctionOpen(GuideFunctionOpen_GuideHunter) || !board || !board->GetBoard())
		return;
	const Piece *hunter = board->GetBoard()->Find(FindOpenOrIsotope(*board->GetBoard(), Hunter));
	if (!hunter)
		return;
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_EDIT_MAP_CAMERA_FOCUS_ON, board->Elements()->GetBlock(hunter->area.anchor));
	GuidePanelSgl::PlayRoleDialog(HunterTalk, {});
	OpenFunctions::FinishFunctionOpen(GuideFunctionOpen_GuideHunter);
}

// Shows the progress of the festival, if it still runs. Its map stays open after its end.
void UINewMap::BeginFestival()
{
	const int running = ActivityManager::GetCurrentMapActivityID();
	if (running < 0)
		return;
	mActivityID = running;
	mMapActivity->ShowFestival(running);
	CallEvery<&UINewMap::TimeUpdate>(0, 1);
}

// Closes the shops with the festival's goods and energy, and any open question to pay for them. Then tells the player
// that the festival is over. He may stay as long as he likes.
Routine UINewMap::EndFestival()
{
	CancelCalls<&UINewMap::TimeUpdate>();
	for (const enFuncName seller : {enFuncName_FenroMarket, enFuncName_FenroStore})
		if (UIRootCacheManager::GetInstance().isUIExist(seller))
			UIRootCacheManager::DoPopUntil(seller);
	co_await Until([] {
		return !UIRootCacheManager::GetInstance().Peek() && !HeldTasks::Any(HeldTasks::All) &&
			   !HeldTasks::Any(HeldTasks::Windows) && Input::IsHandAtRest();
	});
	UIMessageBoxSgl::Open(
		{.mTitle = TextOf(CommonText::FestivalOver),
			.mContent = Format(TextOf(RewardsAtHome), ActivityManager::s_MaxTimeAfterActivityEnd / Day),
			.mLeftBtnDes = TextOf(StayHere),
			.mRightBtnDes = TextOf(GoHome),
			.mShowClose = false},
		[](enClickType answer) {
			UIMessageBoxSgl::PopHidden();
			if (answer == enClickType::enType_YES)
				FenroMapSelectScript::OnMainGoClick();
		});
}

void UINewMap::TimeUpdate()
{
	mMapActivity->CheckAndUpdateTime();
	const auto &row = WelfareFactory::GetInstance().GetActivityTimeItem(mActivityID);
	const int left = ActivityManager::GetInstance().GetActivityLeftTime(mActivityID);
	if (left <= 0)
		EndFestival();
	const bool isOffered = row && row->mItemID > 0 && !BagSystem::GetBagItemInfo(row->mItemID);
	if (!screenParts::ShowCountdown(GetObject(), "BottomRight/Grid/GiftActivity", isOffered ? left : 0))
		return;
	const auto pack =
		isOffered ? ShopFactory::GetInstance().GetStoreItem(row->mSaleGiftID) : RecordRef<QVGame::StoreItem>();
	if (pack)
		screenParts::Find(GetObject(), "BottomRight/Grid/GiftActivity/Texture")
			->Get<Picture>()
			->SetTexture(AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, pack->mIcon).Picture());
}

void UINewMap::SetUIState(bool isShown)
{
	GetObject().Find("Panel/Container")->SetActive(isShown);
}

void UINewMap::SetActivityState(bool isInit)
{
	if (mMapActivity->GetObject().IsActive())
		mMapActivity->SetActivityState(isInit);
}

void UINewMap::SetShopRedState()
{
	screenParts::ShowRed(
		GetObject(), "BottomRight/Market", FenroMarketScript::isGetFreeChest() || FenroMarketScript::isNewGift());
}

void UINewMap::SetNewElemetnState()
{
	screenParts::ShowRed(GetObject(), "BottomRight/Discoveries", newElements::Has());
}

void UINewMap::SetBackRedState()
{
	screenParts::Show(GetObject(), "BottomLeft/BackMain/SpriteTip",
		FenroMapSelectScript::IsHomeCalling() || FenroBuyMonthCardScript::isMonthCardGift());
}

void UINewMap::CheckCornGiftState()
{
	const auto &pack = ShopFactory::GetInstance().GetStoreItem(CornGift);
	const bool isOffered =
		OpenMap::IsInstanceGame() && CurrentLevel() > 2 && pack && !BagSystem::GetBagItemInfo(pack->mGameItem);
	screenParts::Show(GetObject(), "BottomRight/Grid/CornGiftBtn", isOffered);
	if (isOffered)
		screenParts::Find(GetObject(), "BottomRight/Grid/CornGiftBtn/LabelName")
			->Get<Label>()
			->SetText(TextOf(pack->mNameLocID));
}

void UINewMap::CheckCornAdvertisingState()
{
	screenParts::Show(GetObject(), "BottomRight/CornAdvertisingBtn",
		OpenMap::IsInstanceGame() && AdManager::GetInstance().IsAdCDReady(CornAd));
}

void UINewMap::UpdateTaskState()
{
	mInstanceTaskNum = std::min(mInstanceTaskNum, std::max(0, BoardCounters::GetInstance().Get(eP_InstanceTask)));
	const int presents = mInstanceTaskNum / TasksForReward, rest = mInstanceTaskNum % TasksForReward;
	mLabelNum->SetText(presents > 0 ? ToText(presents) : "");
	screenParts::ShowRed(GetObject(), "TopLeft/Reward", presents > 0);
	mLabelTaskValue->SetText(ToText(rest) + "/" + ToText(TasksForReward));
	mProgress->SetValue(float(rest) / TasksForReward);
}

void UINewMap::OnReceiveClick()
{
	BoardCounters &counters = BoardCounters::GetInstance();
	const int tasks = counters.Get(eP_InstanceTask);
	if (tasks < TasksForReward)
		return FenroActivityHelpScript::Open(AboutPresents);
	UIBubblesScript::DropBubbles(
		Present, tasks / TasksForReward, screenParts::Find(GetObject(), "TopLeft/Reward")->Position());
	counters.Set(eP_InstanceTask, tasks % TasksForReward);
}

void UINewMap::CheckNewLevel()
{
	if (mLevel == 0)
		return;
	const int level = CurrentLevel();
	// Another garden may have come. Its levels have been shown on the device on which it was played.
	mLevel = std::clamp(mLevel, level - (*levelRewards::unseen)[false], level);
	while (mLevel < level) // each level has its own rewards
		if (PlayerFactory::GetInstance().GetExpItem(++mLevel)) {
			FenroPlayerUpgradeScript::OpenTask(mLevel, false);
			ShopFactory::GetInstance().CheckLevelGift(mLevel, false);
		}
}

void UINewMap::HandlePropertyEvent(const EventArgs_UIPropertyRefresh &change)
{
	FenroActivityRewardScript::TellSteps(change);
	if (change.propkId == eP_InstanceExp && !change.isUI) {
		CheckNewLevel();
		CheckCornGiftState();
	}
	mUndrawn.Add(change);
	const counterFlight::Gain gain = counterFlight::Read(change);
	if (gain.amount < 1)
		return;
	counterFlight::ShowNumber(gain, gain.counter == eP_InstanceExp ? 0.5f : 0);
	const Handler<Object &> landed = Bind<&UINewMap::HandleGoldAnimationOnceFinish>(this);
	if (gain.counter == eP_InstanceExp) {
		counterFlight::Fly(gain, mExpTra->Crown()->Position(), mExpTra->GetObject(), landed);
	} else if (gain.counter == eP_ActivityInstanceExp) {
		UICommonGoldAnimationSgl::Open({.enType = enTypeCommonGoldAnimation_Activity,
			.iGoldNum = gain.amount,
			.start = gain.place,
			.target = mMapActivity->Target(),
			.oneGoldFinish = landed,
			.tra = mMapActivity->GetObject()});
	} else if (gain.counter == eP_InstanceTask) {
		const Ref<Object> present = screenParts::Find(GetObject(), "TopLeft/Reward");
		counterFlight::Fly(gain, present->Position(), present, landed);
	} else if (const Ref<TuvoCurrencyPropertyItemScript> item = mCurrencyProperty->GetItem(gain.counter)) {
		counterFlight::Fly(gain, item->IconPos(), item->GetObject(), landed);
	}
}

void UINewMap::OnLate()
{
	mUndrawn.Draw([this](ePropId counter) { DrawCounter(counter); });
}

void UINewMap::DrawCounter(ePropId counter)
{
	if (counter == eP_InstanceExp) {
		mExpTra->SetDisplay();
	} else if (counter == eP_ActivityInstanceExp) {
		SetActivityState(true);
	} else if (counter == eP_InstanceTask) {
		mInstanceTaskNum = BoardCounters::GetInstance().Get(eP_InstanceTask);
		UpdateTaskState();
	} else {
		mCurrencyProperty->Refresh(counter);
	}
}

void UINewMap::HandleGoldAnimationOnceFinish(Object &icon)
{
	const Ref<UICommonGoldAnimationItemScript> share = icon.Get<UICommonGoldAnimationItemScript>();
	const Ref<Object> counter = share->mTargetTra;
	if (!counter)
		return;
	const int value = share->iOnceChangeValue;
	if (const auto item = counter->Get<TuvoCurrencyPropertyItemScript>()) {
		item->AddVlaue(value);
	} else if (const auto level = counter->Get<LevelProgressScript>()) {
		level->AddExp(value);
	} else if (const auto activity = counter->Get<FenroActivityBtnScript>()) {
		activity->AddValue(value);
	} else {
		mInstanceTaskNum += value;
		UpdateTaskState();
	}
}

void UINewMap::HandleResourceCollectEvent(const EventArgs_ResourceCollectInfo &gift)
{
	counterFlight::FlyCollected(
		gift, [this](const auto &) { return screenParts::Find(GetObject(), "BottomLeft/BackMain"); });
}

void UINewMap::HandleClickBlockConfirm(const EventArgs_ClickBlockConfirm &chest)
{
	FenroChestMessageBoxScript::OpenTask(chest.block, chest.probableBlockIds);
}

void UINewMap::HandleNewElementEvent(int element)
{
	SetNewElemetnState();
	if (element == DecorationCard)
		OfferWindow(enFuncName_FenroLandscapeDecorationTip, {8});
	ShopFactory::GetInstance().CheckNewElementStoreGift(element);
	FoundCard::Rise(element, screenParts::Find(GetObject(), "BottomRight/Discoveries"));
}

void UINewMap::OnBackClick()
{
	FenroMapSelectScript::OnMainGoClick();
}

void UINewMap::OpenShop()
{
	FenroMarketScript::Open(OpenMap::IsActivityMap() ? FenroMarket_ActivityShop : FenroMarket_InstanceShop);
}

void UINewMap::OpenWikepedia()
{
	OpenWindow(enFuncName_FenroElementSeries);
}

void UINewMap::OpenSettingClick()
{
	FenroSetUpScript::Open();
}

void UINewMap::OnActiviyGiftClick()
{
	if (const auto &row = WelfareFactory::GetInstance().GetActivityTimeItem(mActivityID))
		FenroBuyLandScript::OpenByStoreID(ShopFactory::productIDToStore(row->mSaleGiftID), 0);
}

void UINewMap::OnCornGiftClick()
{
	FenroBuyLandScript::OpenByStoreID(ShopFactory::productIDToStore(CornGift), 0);
}

void UINewMap::OnCornGiftAdClick()
{
	OpenWindow(enFuncName_FenroCornAdTip);
}
