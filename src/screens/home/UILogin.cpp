#include "screens/home/UILogin.h"

#include "board/TileMapEditorManager.h"
#include "board/rules/ElementId.h"
#include "config/PlayerFactory.h"
#include "core/GameTool.h"
#include "core/GlobalEventManager.h"
#include "elements/TimerOutputClickable.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/ui/Grid.h"
#include "login/LoginManager.h"
#include "model/Actor.h"
#include "model/PlayerSystem.h"
#include "platform/AnalyticsManager.h"
#include "screens/home/CounterFlight.h"
#include "screens/home/FenroStaytunedScript.h"
#include "screens/home/TuvoCurrencyPropertyItemScript.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "tutorial/GuideManager.h"
#include "ui/LevelProgressScript.h"
#include "ui/LocManager.h"
#include "ui/SampleTipsSgl.h"
#include "ui/UICommonGoldAnimationSgl.h"
#include "ui/UINetTipsSgl.h"

DESCRIBE(UILogin, mCurrencyProperty, mExpTra, mBottomRightObj, mLeftObj, OpenShop, OpenOrderStore, OpenWikepedia,
	OpenDailyTask, OpenRoleInfo, OnMailClick, OnNewMapClick, OnPetHouseClick)

namespace {
enum Item { Gold = 1007, Diamonds = 1008, Energy = 1049, Workers = 1050, MagicSticks = 1051 };

constexpr int LevelOfMarket = 4;
constexpr int LevelOfBook = 4;
constexpr int LevelOfTasks = 6;
constexpr int LevelOfMaps = 6;
}

void UILogin::OnStart()
{
	Actor::LoginSSO();
	InitEvent(true);
	RealStart();
	CheckUIState();
	PlayerSystem::SendTaskRedRequest();
	PlayerSystem::SendRedNoticeRequest();
	PlayerSystem::SendQuerySevenDayawardRequest();
	SetInstanceMapState();
}

void UILogin::OnDestroyed()
{
	InitEvent(false);
}

void UILogin::InitEvent(bool isListening)
{
	const std::pair<int, EventNotify> events[] = {
		{EVENT_UI_PROPERTY_REFRESH, Bind<&UILogin::HandlePropertyEvent>(this)},
		{EVENT_CLICK_BLOCK_CONFIRM, Bind<&UILogin::HandleClickBlockConfirm>(this)},
	};
	Ref<GlobalEventManager> bus = GlobalEventManager::GetInstanceWithoutCreate();
	for (const auto &[event, handler] : events) {
		if (isListening)
			GlobalEventManager::GetInstance().SubscribeEvent(event, handler);
		else if (bus)
			bus->UnSubscribeEvent(event, handler);
	}
}

void UILogin::RealStart()
{
	LoginManager &login = LoginManager::GetInstance();
	AnalyticsManager::GetInstance().Event(login.mFromLogo ? "MainFromLogo" : "MainFromOtherMap");
	login.mFromLogo = false;
	SendRequest();
	// The opening scene has its own sounds; the music begins after it.
	if (Preferences::GetInt("NewGuide") == 0)
		GameTool::PlayRandomBGM();
	mCurrencyProperty->SetDisplay({Diamonds, Gold, MagicSticks, Energy, Workers});
}

// The tasks, which the server counts.
void UILogin::SendRequest()
{
	if (!OwnProfile())
		return;
	UINetTipsSgl::Show();
	PlayerSystem::SendAchievementLoginRequest();
	PlayerSystem::SendQueryAchievementRequest(OwnProfile()->mUUID);
}

void UILogin::SetUIState(std::string_view name, bool isShown)
{
	if (Ref<Object> part = GetUITra(name))
		part->SetActive(isShown);
}

Ref<Object> UILogin::GetUITra(std::string_view name) const
{
	return GetObject().Find("Panel/Container/" + std::string(name));
}

void UILogin::SetLoginUIState(bool isShown)
{
	for (const Ref<Object> &group : {mBottomRightObj, mLeftObj})
		if (group)
			group->SetActive(isShown);
}

void UILogin::CheckUIState()
{
	if (!OwnProfile())
		return;
	const int level = PlayInfoData::iCurrentLevel();
	SetUIState("BottomRight/Discoveries", level >= LevelOfBook);
	SetUIState("BottomRight/Market", GuideManager::isFunctionOpen(GuideFunctionOpen_Market));
	SetUIState("BottomLeft/Grid/DailyTask", level >= LevelOfTasks);
	RepositionBottomLeft();
}

void UILogin::SetInstanceMapState()
{
	SetUIState("BottomRight/NewMapBtn", PlayInfoData::iCurrentLevel() >= LevelOfMaps);
}

void UILogin::RepositionBottomLeft()
{
	GetUITra("BottomLeft/Grid")->Get<Grid>()->LayOut();
}

void UILogin::HandlePropertyEvent(int, const Value &args)
{
	const auto *change = args.As<EventArgs_UIPropertyRefresh>();
	if (!change)
		return;
	if (!change->isUI)
		CheckNewLevel();
	const counterFlight::Gain gain = counterFlight::Read(*change);
	if (gain.amount < 1) {
		if (gain.counter == eP_Exp)
			mExpTra->SetDisplay();
		else
			mCurrencyProperty->Refresh(gain.counter);
		return;
	}
	counterFlight::ShowNumber(gain, gain.counter == eP_Exp ? 0.5f : 0);
	const Handler<Object &> landed = Bind<&UILogin::HandleGoldAnimationOnceFinish>(this);
	if (gain.counter == eP_Exp) {
		counterFlight::Fly(gain, mExpTra->Crown()->Position(), mExpTra->GetObject(), landed);
	} else if (gain.counter == eP_Worker) {
		ShowFirstWorker();
		Ref<TuvoCurrencyPropertyItemScript> workers = mCurrencyProperty->GetItem(Workers);
		UICommonGoldAnimationSgl::Open({.enType = enTypeCommonGoldAnimation_Element,
			.iGoldNum = 1,
			.start = gain.place,
			.target = workers->IconPos(),
			.oneGoldFinish = landed,
			.iElementID = elementId::Worker,
			.tra = workers->GetObject()});
	} else if (Ref<TuvoCurrencyPropertyItemScript> item = mCurrencyProperty->GetItem(gain.counter)) {
		counterFlight::Fly(gain, item->IconPos(), item->GetObject(), landed);
	}
}

// Until then the tutorial has hidden the counters that have to do with work.
void UILogin::ShowFirstWorker()
{
	if (isGetWorker)
		return;
	isGetWorker = true;
	SetUIState("TopRight/CurrencyProperty/Grid/A", true);
	SetUIState("TopRight/CurrencyProperty/Grid/B", true);
}

void UILogin::HandleGoldAnimationOnceFinish(Object &icon)
{
	Ref<UICommonGoldAnimationItemScript> share = icon.Get<UICommonGoldAnimationItemScript>();
	Ref<Object> counter = share->mTargetTra;
	if (!counter)
		return;
	if (Ref<TuvoCurrencyPropertyItemScript> item = counter->Get<TuvoCurrencyPropertyItemScript>())
		item->AddVlaue(share->iOnceChangeValue);
	else if (Ref<LevelProgressScript> level = counter->Get<LevelProgressScript>())
		level->AddExp(share->iOnceChangeValue);
}

// The box that shows what may be inside has not been built: the chest opens at once.
void UILogin::HandleClickBlockConfirm(int, const Value &args)
{
	LogInfo("not built yet: the box that asks before a chest is opened");
	if (const auto *chest = args.As<EventArgs_ClickBlockConfirm>())
		GlobalEventManager::GetInstance().SetEvent(EVENT_CLICK_BLOCK_CONFIRM_OK, chest->block);
}

void UILogin::CheckNewLevel()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const int exp = BoardCounters::GetInstance().Get(eP_Exp);
	const int level = PlayerFactory::GetInstance().GetLevelByTotal(exp);
	if (!profile || exp < 1 || level == profile->mPlayerLevel)
		return;
	if (!PlayerFactory::GetInstance().GetExpItem(level))
		return;
	profile->mPlayerLevel = level;
	AnalyticsManager::GetInstance().Event("level_up", {{"level", ToText(level)}});
	LogInfo("level " + ToText(level) + " is reached; nobody gives its rewards yet");
	CheckUIState();
	SetInstanceMapState();
	if (level == 5)
		PlayerSystem::SendQuerySevenDayawardRequest();
}

void UILogin::OpenShop()
{
	if (PlayInfoData::iCurrentLevel() >= LevelOfMarket)
		FenroStaytunedScript::OpenInsteadOf("the market");
	else
		SampleTipsSgl::Open(Format(LocManager::GetInstance().GetText(enLanguage::KEY_STR_2335), LevelOfMarket));
}

void UILogin::OpenOrderStore()
{
	FenroStaytunedScript::OpenInsteadOf("the book of orders");
}

void UILogin::OpenWikepedia()
{
	FenroStaytunedScript::OpenInsteadOf("the book of elements");
}

void UILogin::OpenDailyTask()
{
	FenroStaytunedScript::OpenInsteadOf("the tasks of the day");
}

void UILogin::OpenRoleInfo()
{
	FenroStaytunedScript::OpenInsteadOf("the settings");
}

void UILogin::OnMailClick()
{
	FenroStaytunedScript::OpenInsteadOf("the mail");
}

void UILogin::OnNewMapClick()
{
	FenroStaytunedScript::OpenInsteadOf("the choice of maps");
}

void UILogin::OnPetHouseClick()
{
	FenroStaytunedScript::OpenInsteadOf("the pet house");
}
