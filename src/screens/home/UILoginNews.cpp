// The part of UILogin that keeps its doors up to date: red dots, how many tasks are done, and how long an offer lasts.

#include "board/BoardWorkers.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "core/AssetBundleMgr.h"
#include "core/ServerClock.h"
#include "core/TimeManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "login/NewElements.h"
#include "model/BagSystem.h"
#include "model/OwnPlayer.h"
#include "model/PlayerSystem.h"
#include "model/ServerEvents.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "records/gs_progress.h"
#include "screens/economy/FenroBuyMonthCardScript.h"
#include "screens/home/FenroDailyTaskScript.h"
#include "screens/home/FenroMapSelectScript.h"
#include "screens/home/FoundCard.h"
#include "screens/home/ScreenParts.h"
#include "screens/home/UILogin.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "windows/HomeScreen.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

namespace {
constexpr int LevelOfMonthCard = 5;
constexpr int MonthCardText = 1989;
constexpr char NewPlayerGift[] = "com.kestrolan.fenro.pack33";
}

void UILogin::ShowRed(const std::string &door, bool isShown)
{
	screenParts::ShowRed(GetObject(), door, isShown);
}

void UILogin::SetNewElemetnState()
{
	ShowRed("BottomRight/Discoveries", newElements::Has());
}

void UILogin::HandleNewElementEvent(int element)
{
	ShopFactory::GetInstance().CheckNewElementStoreGift(element);
	FoundCard::Rise(element, GetUITra("BottomRight/Discoveries"));
	RemoveShopAwards();
	if (element == FenroMapSelectScript::ShipElement)
		ShowWayToShip();
}

// Points at the door to the other maps, through which the player boards the ship. Waits until the praise and the talk
// about the ship are over.
Routine UILogin::ShowWayToShip()
{
	constexpr float untilPraise = 3, untilHeHasTime = 90;
	SetInstanceMapState();
	co_await Seconds(untilPraise);
	co_await Until([] {
		const UIRootCacheManager &windows = UIRootCacheManager::GetInstance();
		return !windows.Peek() && !windows.isExistTask() && !GuidePanelSgl::IsTalking() &&
			   GuideManager::GetInstance().mCurrentGuide == enGuide_GuideMax;
	});
	homeScreen::PointAtMaps(untilHeHasTime);
}

// Called when three eggs or gems cannot be combined, as there is no room for another helper or hero.
void UILogin::HandleNoRoomEvent(bool isHero)
{
	constexpr int noHelper = 59907, noHero = 59908; // numbers of texts
	SampleTipsSgl::Open(TextOf(isHero ? noHero : noHelper), TipsType::Warn);
}

// The list of mails only comes when the player has asked for it, so it is opened.
void UILogin::HandleMailOpenEvent(const EventArgs_Mail_Open &mails)
{
	OpenWindow(enFuncName_Mail, {mails.data});
}

void UILogin::HandleMailRedEvent(const EventArgs_Mail_RedNotice &news)
{
	SetUIState("TopRight/SpriteSetting/SpriteRed", news.b);
}

void UILogin::HandleDayTaskRedEvent(const EventArgs_DayTaskRedPoint &news)
{
	if (news.mTab == enTypeVornTaskTab::Activity)
		ShowRed("BottomLeft/Grid/DailyTask",
			news.mType != RedTipType::None || FenroDailyTaskScript::GetDailyTaskState().isRed);
}

// Shows how many tasks of the day are done.
void UILogin::HandleDayTaskEvent(const EventArgs_PlayerDailyTaskQueue &news)
{
	Ref<Object> label = GetUITra("BottomLeft/Grid/DailyTask/State/LabelName");
	if (!news.data || !label)
		return;
	const FenroDailyTaskScript::Tasks tasks = FenroDailyTaskScript::OfTheBoard(news.data->stTaskDataList);
	const int done = FenroDailyTaskScript::CountDone(tasks);
	const std::string all = "/" + ToText(tasks.size());
	label->Get<Label>()->SetText(done < int(tasks.size()) ? "[DA2C3AFF]" + ToText(done) + "[-][AE4A19FF]" + all + "[-]"
														  : "[AE4A19FF]" + ToText(done) + all + "[-]");
}

void UILogin::SetGiftNewPlayerState()
{
	const auto row = ShopFactory::GetInstance().GetStoreItem(NewPlayerGift);
	const bool isOffered = row && OwnProfile() && !BagSystem::GetBagItemInfo(row->mGameItem);
	mNewPlayerGiftEnd = isOffered ? ServerClock::GetServerTimeS() + ShopFactory::GiftLeftTime(NewPlayerGift) : 0;
	if (NewPlayerGiftLeftTime() > 0)
		GetUITra("BottomLeft/Grid/GiftNewPlayer/Texture")
			->Get<Picture>()
			->SetTexture(AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, row->mIcon).Picture());
}

int UILogin::NewPlayerGiftLeftTime() const
{
	return ServerClock::SecondsUntil(mNewPlayerGiftEnd);
}

// Updates the door of the pack a little later, when the answer with the new bag has come.
void UILogin::HandleBuyProductEvent(const EventArgs_Buy_Product_Finish &purchase)
{
	if (!purchase.bIsOk || purchase.mProductID != NewPlayerGift)
		return;
	CancelCalls<&UILogin::SetGiftNewPlayerState>();
	CallLater<&UILogin::SetGiftNewPlayerState>(1);
}

void UILogin::OnGiftNewPlayerClick()
{
	OpenWindow(enFuncName_FenroBuyNewPlayerGift, {NewPlayerGift, NewPlayerGiftLeftTime()});
}

void UILogin::TimeUpdate()
{
	screenParts::ShowCountdown(
		GetObject(), "BottomLeft/Grid/GiftWorker", BoardWorkers::GetInstance().GiftWorkerLeftTime());
	screenParts::ShowCountdown(GetObject(), "BottomLeft/Grid/GiftNewPlayer", NewPlayerGiftLeftTime());
	UpdateActivities();
	SetSpecialActivityTime();
	ShowMonthCardTime();
}

void UILogin::CountDay(int left)
{
	if (left == 0) // midnight has brought new tasks
		PlayerSystem::SendTaskRequest();
}

void UILogin::ShowMonthCardTime()
{
	const Ref<Object> door = GetUITra("BottomLeft/Grid/MonthCard");
	const bool isShown = PlayInfoData::iCurrentLevel() >= LevelOfMonthCard;
	const std::int64_t left = TimeManager::GetInstance().GetLeftTimeById(TimeEventDef::Event_TokenLeftTime);
	door->Find("SpriteBg/Label")
		->Get<Label>()
		->SetText(left > 0 ? timeTexts::DaysOrClock(int(left)) : TextOf(MonthCardText));
	ShowRed("BottomLeft/Grid/MonthCard", FenroBuyMonthCardScript::isMonthCardGift());
	door->SetActive(isShown);
}
