#include "screens/home/UILogin.h"

#include "board/UsedElements.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "core/AnalyticsManager.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "elements/TimerOutputClickable.h"
#include "elements/Tuvo.h"
#include "engine/Object.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/motion/Tweens.h"
#include "login/CurrentBattle.h"
#include "login/MapScenes.h"
#include "model/Actor.h"
#include "model/BackgroundMusic.h"
#include "model/LevelRewards.h"
#include "model/OpenFunctions.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "model/ServerEvents.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "net/Request.h"
#include "screens/economy/FenroBuyMonthCardScript.h"
#include "screens/economy/FenroMarketItemScript.h"
#include "screens/home/ConsentScripts.h"
#include "screens/home/DoorShelf.h"
#include "screens/home/FenroMainTask.h"
#include "screens/home/FenroMapSelectScript.h"
#include "screens/home/FenroPlayerUpgradeScript.h"
#include "screens/home/FenroSetUpScript.h"
#include "screens/home/ScreenParts.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "ui/Countdown.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"
#include "windows/enFuncName.h"

#include <utility>

DESCRIBE(UILogin, mCurrencyProperty, mExpTra, mMainTaskPanel, mBottomRightObj, mLeftObj, OpenShop, OpenOrderStore,
	OpenWikepedia, OpenDailyTask, OpenRoleInfo, OnMailClick, OnNewMapClick, OnPetHouseClick, OnGiftNewPlayerClick,
	OnLoginWorkerClick, OnSpecialActivityClick, OnActiviyGiftClick, OnMonthCardClick)

namespace {
constexpr int LevelOfMarket = 4;
constexpr int LevelOfBook = 4;
constexpr int LevelOfTasks = 6;
constexpr int LevelOfMaps = 6;

// Places the open doors side by side from the corner on, in the order in which most players get them.
void CloseRanks(const Object &doors)
{
	constexpr float corner = -58, toNext = -102;
	float place = corner;
	for (const char *name : {"OrderShop", "Discoveries", "Market", "NewMapBtn"}) {
		const Ref<Object> door = doors.Find(name);
		if (!door->IsActive())
			continue;
		door->SetLocalPosition({place, door->LocalPosition().y, 0});
		place += toNext;
	}
}
}

void UILogin::OnStart()
{
	Actor::LoginSSO();
	if (*comesFromLogo) // perhaps on another day, or to another garden
		FenroBuyMonthCardScript::isShowedMonthCardGift = false;
	Listen();
	RealStart();
	mMainTaskPanel->SetDisplay();
	RemoveShopAwards();
	CheckUIState();
	PlayerSystem::SendTaskRequest();
	PlayerSystem::SendTaskRedRequest();
	PlayerSystem::SendRedNoticeRequest();
	PlayerSystem::SendQuerySevenDayawardRequest();
	SetInstanceMapState();
	SetGiftNewPlayerState();
	SetShopRedState();
	ShopFactory::GetInstance().OfferOfTheDay();
	ShowUnseenLevels();
	CheckNewLevel(); // work that has ended meanwhile counts while the map still loads
	SetMonthCardState();
	CallEvery<&UILogin::TimeUpdate>(0, 1);
	Countdown::Of(*this).RunToMidnight(Bind<&UILogin::CountDay>(this));
	CallLater<&UILogin::CheckPetHouse>(2);
}

void UILogin::Listen()
{
	const EventListener events[] = {
		{EVENT_UI_PROPERTY_REFRESH, Bind<&UILogin::HandlePropertyEvent>(this)},
		{EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&UILogin::HandleAssetsEvent>(this)},
		{EVENT_CLICK_BLOCK_CONFIRM, Bind<&UILogin::HandleClickBlockConfirm>(this)},
		{EVENT_MAP_EDIT_RESOURCE_COLLECT, Bind<&UILogin::HandleResourceCollectEvent>(this)},
		{EVENT_MAP_FOUND_NEW_BLOCK, Bind<&UILogin::HandleNewElementEvent>(this)},
		{EVENT_TUVO_ADVANCE_BAG_ENOUGH, Bind<&UILogin::HandleNoRoomEvent>(this)},
		{EVENT_MAIL_OPEN, Bind<&UILogin::HandleMailOpenEvent>(this)},
		{EVENT_MAIL_REDPOINT, Bind<&UILogin::HandleMailRedEvent>(this)},
		{EVENT_DAYTASK_REDPOINT, Bind<&UILogin::HandleDayTaskRedEvent>(this)},
		{EVENT_PLAYERINFO_REFRESHDAILYTASK, Bind<&UILogin::HandleDayTaskEvent>(this)},
		{EVENT_ACTIVITY_STATE, Bind<&UILogin::HandleActivityStateEvent>(this)},
		{EVENT_SHOP_GIFT_RED, Bind<&UILogin::HandleShopGiftEvent>(this)},
		{EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, Bind<&UILogin::HandleBuyShopItemEvent>(this)},
		{EVENT_BUY_PRODUCT_FINISH, Bind<&UILogin::HandleBuyProductEvent>(this)},
		{EVENT_SHOP_REFRESH, Bind<&UILogin::HandleBuyShopItemEvent>(this)}, // the bag shows what was bought
		{EVENT_SEVENDAY_QUERY_REWARD, Bind<&UILogin::HandleLoginDaysEvent>(this)},
		{EVENT_PET_EVENT, Bind<&UILogin::HandlePetEvent>(this)},
		{EVENT_PLAYERINFO_ADVANCE_RED, Bind<&UILogin::CheckPetHouse>(this)}, // a worker has come, perhaps a pet
	};
	for (const EventListener &listener : events)
		GlobalEventManager::GetInstance().SubscribeEvent(listener);
}

void UILogin::RealStart()
{
	AnalyticsManager::GetInstance().Event(*comesFromLogo ? "MainFromLogo" : "MainFromOtherMap");
	if (!*comesFromLogo)
		FenroNeedGDPRTipScript::Open();
	comesFromLogo = false;
	currentBattle->lastLevel = std::exchange(currentBattle->level, 0);
	SendRequest();
	// The opening scene has its own sounds; the music begins after it.
	if (Preferences::GetInt(LocalConstKey::NewGuide) == 0)
		PlayRandomBGM();
	mCurrencyProperty->SetDisplay(TuvoCurrencyPropertyScript::ItemsOf(eMM_MainGame));
}

// Requests the player's tasks. The sign that the game waits disappears when the answer has come.
void UILogin::SendRequest()
{
	if (!OwnProfile())
		return;
	UINetTipsSgl::Show();
	PlayerSystem::SendAchievementLoginRequest();
}

void UILogin::SetUIState(std::string_view name, bool isShown)
{
	screenParts::Show(GetObject(), name, isShown);
	CloseRanks(*mBottomRightObj);
}

Ref<Object> UILogin::GetUITra(std::string_view name) const
{
	return screenParts::Find(GetObject(), name);
}

void UILogin::SetLoginUIState(bool isShown)
{
	const Ref<UILogin> home = GetInstanceWithoutCreate();
	if (!home)
		return;
	for (const Ref<Object> &group : {home->mBottomRightObj, home->mLeftObj})
		if (group && group->IsActive() != isShown) {
			group->SetActive(isShown);
			auto &fade = group->GetOrAdd<AlphaTween>();
			fade.from = 0;
			fade.duration = 0.3f;
			fade.Restart();
		}
}

void UILogin::OnLate()
{
	mUndrawn.Draw([this](ePropId counter) { DrawCounter(counter); });
}

Vec3 UILogin::GetTaskMainItemPos(int index) const
{
	return mMainTaskPanel->GetTaskMainItemPos(index);
}

void UILogin::CheckUIState()
{
	if (!OwnProfile())
		return;
	const int level = PlayInfoData::iCurrentLevel();
	SetUIState("BottomRight/Discoveries", level >= LevelOfBook);
	// The tutorial that leads to the market has shown its door already.
	SetUIState("BottomRight/Market", OpenFunctions::isFunctionOpen(GuideFunctionOpen_Market) ||
										 GuideManager::GetInstance().mCurrentGuide == enGuide_GuideOpenChest);
	SetUIState("BottomLeft/Grid/DailyTask", level >= LevelOfTasks);
}

void UILogin::SetInstanceMapState()
{
	SetUIState("BottomRight/NewMapBtn", PlayInfoData::iCurrentLevel() >= LevelOfMaps);
	ShowRed(
		"BottomRight/NewMapBtn", FenroMapSelectScript::IsIslandCalling() || FenroMapSelectScript::IsFestivalCalling());
}

void UILogin::RepositionBottomLeft()
{
	GetUITra("BottomLeft/Grid")->Get<DoorShelf>()->LayOut();
}

void UILogin::CheckNewLevel()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const int exp = BoardCounters::GetInstance().Get(eP_Exp);
	const int level = PlayerFactory::GetInstance().GetLevelByTotal(exp);
	// mPlayerLevel is the last level whose rewards were given. It is unknown until the server has sent the experience.
	if (!profile || exp < 1 || profile->mPlayerLevel == 0)
		return;
	while (profile->mPlayerLevel < level && PlayerFactory::GetInstance().GetExpItem(profile->mPlayerLevel + 1))
		RiseTo(++profile->mPlayerLevel);
}

// Opens the windows of levels that the player reached right before he left the map, as they were lost with the map.
void UILogin::ShowUnseenLevels()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const int exp = BoardCounters::GetInstance().Get(eP_Exp);
	if (!profile || exp < 1)
		return;
	const int seen = PlayerFactory::GetInstance().GetLevelByTotal(exp) - (*levelRewards::unseen)[true];
	for (int level = seen + 1; level <= profile->mPlayerLevel; level++)
		FenroPlayerUpgradeScript::OpenTask(level, true);
}

// Called when the account has changed. The free chest depends on the level, and comes again each day.
void UILogin::HandleAssetsEvent()
{
	CheckNewLevel();
	SetShopRedState();
}

void UILogin::RiseTo(int level)
{
	AnalyticsManager::GetInstance().Event("level_up", {{"level", ToText(level)}});
	FenroPlayerUpgradeScript::OpenTask(level, true);
	SetInstanceMapState();
	if (level == LevelOfTasks)
		SetActivityState(true);
	if (level == 5)
		PlayerSystem::SendQuerySevenDayawardRequest();
	ShopFactory::GetInstance().CheckLevelGift(level, true);
}

void UILogin::OpenShop()
{
	if (PlayInfoData::iCurrentLevel() >= LevelOfMarket)
		OpenWindow(enFuncName_FenroMarket, {int(FenroMarket_Special)});
	else
		SampleTipsSgl::Open(Format(TextOf(enLanguage::KEY_STR_2335), LevelOfMarket));
}

void UILogin::OpenOrderStore()
{
	OpenWindow(enFuncName_FenroOrderShop);
}

void UILogin::OpenWikepedia()
{
	OpenWindow(enFuncName_FenroElementSeries);
}

void UILogin::OpenDailyTask()
{
	OpenWindow(enFuncName_FenroDailyTask);
}

void UILogin::OpenRoleInfo()
{
	FenroSetUpScript::Open();
}

void UILogin::OnMailClick()
{
	::SendRequest(GSProto::CMD_MAIL_LIST); // the answer opens the window
	UINetTipsSgl::Show();
}

void UILogin::OnNewMapClick()
{
	if (const Ref<GuidePanelScript> overlay = GuidePanelSgl::GetOpen())
		overlay->EndFingerAtDoor();
	OpenWindow(enFuncName_FenroMapSelect);
}

void UILogin::OnPetHouseClick()
{
	OpenWindow(enFuncName_FenroPetHouse);
}
