#include "login/ServerMessages.h"

#include "config/DailyTaskFactory.h"
#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/ServerClock.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "garden/BoardCounters.h"
#include "garden/OpenMap.h"
#include "login/Announcements.h"
#include "login/LoginManager.h"
#include "login/StartBox.h"
#include "login/UINewVersionSgl.h"
#include "model/ActivityChest.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "model/ServerAnswers.h"
#include "model/ServerEvents.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "records/gs_battle_scene.h"
#include "records/gs_hero.h"
#include "records/gs_login.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"
#include "records/gs_rune.h"
#include "records/gs_shared.h"
#include "ui/SignInSgl.h"
#include "ui/UIRewardsShowSgl.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <cstdint>
#include <optional>

using namespace GSProto;

namespace {
template <int Command>
void Ask(const SCMessage &)
{
	SendRequest(Command);
}

// Tells the player that the server's disk is full, but at most once a minute, as every save fails then.
void TellFullDisk()
{
	constexpr double pause = 60;
	static PerRun<std::optional<double>> told;
	if (*told && Time::Real() - **told < pause)
		return;
	*told = Time::Real();
	Announcements::GetInstance().Add({.text = startText::DiskFull, .holdsRoad = true});
}

void OnError(const SCMessage &message)
{
	const int code = message.scErrorMsg->iErrorCode;
	UINetTipsSgl::Hidden();
	const int textId = int(10000u + unsigned(code)); // unsigned, as the sum must not overflow for any code
	if (textId == startText::DiskFull)
		return TellFullDisk();
	if (Ledger::IsAsking())
		return;
	const LocManager &texts = LocManager::GetInstance();
	const std::string text = texts.GetText(textId);
	SampleTipsSgl::Open(text.empty() ? Format(texts.GetText(enLanguage::KEY_SYS_ERROR), code) : Format(text, 1));
}

void OnMustUpdate(const SCMessage &)
{
	UINewVersionSgl::Open(TextOf(enLanguage::KEY_MUST_UPGRADE), false);
}

void OnNotice(const SCMessage &message)
{
	if (message.scNotify)
		LoginManager::GetInstance().mBannerList.push_back(message.scNotify->strMessage);
}

// Answers about accounts: whether the server knows one (GardenChoice asks, too), and whether one has been linked.
void OnBindAccountQueried(const SCMessage &message)
{
	UINetTipsSgl::Hidden();
	Tell(EVENT_GLOBAL_CMD_QUERY_BINDACCOUNT, EventArgs_BindAccountInfo{message.scQueryBindAccount, {}});
}

void OnAccountBound(const SCMessage &message)
{
	Tell(EVENT_GLOBAL_CMD_DO_BINDACCOUNT, EventArgs_BindAccountInfo{{}, message.scBindAccount});
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		PlayerSystem::SendQueryAchievementRequest(profile->mUUID, 0);
}

void OnMailList(const SCMessage &message)
{
	UINetTipsSgl::Hidden();
	if (message.scMailList->iResult == 0 && !Ledger::IsAskingFor(CMD_MAIL_LIST))
		Tell(EVENT_MAIL_OPEN, EventArgs_Mail_Open{message.scMailList});
}

void OnMailAttachment(const SCMessage &message)
{
	if (message.scMailGetAttachment->iResult == 0)
		Tell(EVENT_MAIL_GETATTACHMENT, EventArgs_Mail_GetAttachment{message.scMailGetAttachment->strMailUUID});
}

void OnMailNotice(const SCMessage &message)
{
	Tell(EVENT_MAIL_REDPOINT, EventArgs_Mail_RedNotice{message.scMailNotice->bNeedNotice});
}

void OnAssetsPushed(const SCMessage &message)
{
	TankSystem::RefreshTankSystem(message.scPushAsset->updateAssets);
}

void OnActivityCounters(const SCMessage &message)
{
	const CMD_PUSH_SERVER_DATA_SC &pushed = *message.scPushServerData;
	for (const auto &[counter, value] : {std::pair(eP_BuildActivityExp, pushed.iUnionMoney),
			 {eP_ChestActivityExp, pushed.iExoticMoney}, {eP_ActivityInstanceExp, pushed.iActivityInstanceExp},
			 {eP_ActivityInstanceEnergy, pushed.iActivityInstanceEnergy}})
		if (value >= 0)
			BoardCounters::GetInstance().Set(counter, value);
}

// Returns the red dot for a task of the day, if the task is of this kind, and its reward can be taken.
RedTipType MarkOf(const DayTaskData &task, int kind)
{
	constexpr int Done = 1;
	const auto &row = DailyTaskFactory::GetInstance().GetDayTaskItem(task.iTaskID);
	if (!row || row->mType != kind || task.iGetRewardStatus != Done)
		return RedTipType::None;
	return kind == 0 && row->mIsPassTitan == 1 ? RedTipType::Warning : RedTipType::Normal;
}

// Returns whether a reward for the day's activity waits to be taken.
bool HasVitalityReward(const PlayInfoData &profile)
{
	return std::ranges::any_of(DailyTaskFactory::GetInstance().GetVitalityRewardIDList(),
		[&](const auto &reward) { return activityChest::StateFor(profile, *reward) == activityChest::State::Ready; });
}

void OnDayTasks(const SCMessage &message)
{
	isTaskTradeFree = message.scDayTaskReq->bCanFreeRefreshTask;
	Tell(EVENT_PLAYERINFO_REFRESHDAILYTASK, EventArgs_PlayerDailyTaskQueue{message.scDayTaskReq});
	constexpr int Daily = 0, Activity = 3;
	RedTipType day = RedTipType::None, activity = RedTipType::None;
	for (const auto &task : message.scDayTaskReq->stTaskDataList) {
		day = std::max(day, MarkOf(*task, Daily));
		activity = std::max(activity, MarkOf(*task, Activity));
	}
	if (const RecordRef<PlayInfoData> profile = OwnProfile(); profile && HasVitalityReward(*profile))
		day = RedTipType::Normal;
	Tell(EVENT_DAYTASK_REDPOINT, EventArgs_DayTaskRedPoint{enTypeVornTaskTab::DayTask, day});
	Tell(EVENT_DAYTASK_REDPOINT, EventArgs_DayTaskRedPoint{enTypeVornTaskTab::Activity, activity});
}

// Raises an event after a request for a reward. After a refusal, its task is 0: the lists are requested again, but no
// task shows a reward.
void TellOfTask(int result, int task)
{
	Tell(EVENT_DAYTASK_REQ, EventArgs_DayTaskReq{result == enCommonResult_OK ? task : 0});
}

void OnDayTaskReward(const SCMessage &message)
{
	TellOfTask(message.scDayTaskGetReward->iResult, message.scDayTaskGetReward->iTaskID);
}

void OnDayTaskChest(const SCMessage &message)
{
	TellOfTask(message.scDayTaskGetChestReward->iResult, message.scDayTaskGetChestReward->iChestID);
}

void OnDayTaskNews(const SCMessage &)
{
	if (OwnProfile())
		PlayerSystem::SendTaskRequest();
}

// Handles the calendar with a present for each day. The home screen requests it each time it opens, and at midnight. If
// a present is due, the calendar opens there, but not on the player's first day (the server then sends 0 as iFrom), and
// only once a day; after a restart of the game it may open again.
void OnSignIn(const SCMessage &message)
{
	static PerRun<std::int64_t> openedOn;
	const CMD_QUERY_SIGNIN_SC &calendar = *message.scQuerySignIn;
	const std::int64_t today = ServerClock::GetWallTimeS() / ServerClock::Day;
	if (!OpenMap::Get())
		openedOn = 0;
	if (calendar.iFrom == 0 || !OpenMap::IsMainGame() || openedOn == today)
		return Tell(EVENT_SIGNIN_REDPOINT, EventArgs_SignInRedPoint{calendar.bCanGetAward});
	const auto open = [calendar, today] {
		openedOn = today;
		SignInSgl::Open(calendar);
	};
	if (SignInSgl::GetOpen())
		return open();
	UIRootCacheManager::DoRemoveTask(enFuncName_SignIn); // yesterday's calendar may still wait to open
	UIRootCacheManager::OpenTask(enFuncName_SignIn, open);
}

// Only shows the present: the deal that the calendar has begun gives it (SignInScript::OnSignIn).
void OnSignInAward(const SCMessage &message)
{
	const auto &awards = message.scSignInGetAward->szAwadList;
	if (awards.empty())
		return; // the day's present had been taken before
	const auto shown = ItemFactory::GetInstance().ShopItemsOf(awards);
	if (Ref<SignInScript> calendar = SignInSgl::GetOpen())
		calendar->TakeDay(shown);
	else
		UIRewardsShowSgl::Open(shown);
}

// Shows what a combine on the board has earned, unless that is nothing, or only new heroes.
void OnAward(const SCMessage &message)
{
	UINetTipsSgl::Hidden();
	const Ref<TankSystem> heroes = OwnSystem<TankSystem>();
	if (!heroes)
		return;
	const auto &awards = message.scGetawardTank->szAwardList;
	std::vector<int> known;
	for (const auto &hero : heroes->GetHaveTankItemInfoList())
		known.push_back(hero->mTankID);
	std::size_t newHeroes = 0;
	for (const auto &award : awards) {
		if (award->iType != enAwardType_Tank || std::ranges::find(known, award->iId) != known.end())
			continue;
		known.push_back(award->iId);
		newHeroes++;
	}
	TankSystem::RefreshTankSystem(message.scGetawardTank->updateAssets);
	if (newHeroes == awards.size())
		return;
	UIRewardsShowSgl::Open(ItemFactory::GetInstance().ShopItemsOf(awards));
	Tell(EVENT_PLAYERINFO_ADVANCE_RED);
}

// The handlers below are for the battle modes.
void OnJoinGame(const SCMessage &message)
{
	if (!message.scFastJoinGame || message.scFastJoinGame->iResult == 1) {
		LogError("CMD_FAST_JOINGAME is Error!!!");
		return;
	}
	LoginManager::GetInstance().EnterBattle(*message.scFastJoinGame);
}

// Passes on an invitation, unless the player is in a battle, or about to enter one.
void OnChampionshipInvite(const SCMessage &message)
{
	const std::optional<Func> top = UIRootCacheManager::GetInstance().Peek();
	for (enFuncName busy :
		{enFuncName_ChampionshipOnBattle, enFuncName_WaitVS, enFuncName_ZoneSetting, enFuncName_OnBattle})
		if (top && top->mFunc == busy)
			return;
	PassOn<EVENT_CHAMPIONSHIP_INVITE, &SCMessage::scChampionshipInvite>(message);
}

// Shows what was in a chest, each piece separately, in a random order.
void OnChestOpened(const SCMessage &message)
{
	constexpr std::size_t mostPieces = 100;
	std::vector<RecordRef<AwardUnit>> pieces;
	for (const auto &won : message.scOpenChest->stResultList)
		for (int left = won->iRuneItemCount; left > 0 && pieces.size() < mostPieces; left--)
			pieces.insert(pieces.begin() + RandomInt(0, int(pieces.size())),
				AwardUnit{.iType = enAwardType_Rune, .iId = won->iRuneItemID, .iVal = 1});
	UIRewardsShowSgl::Open(ItemFactory::GetInstance().ShopItemsOf(pieces));
	SendRequest(CMD_OPEN_CHEST_DETAIL);
}

void OnRuneTakenOff(const SCMessage &)
{
	Tell(EVENT_RUNE_REDPOINTDETAIL, EventArgs_RuneRedPointDetail{1, false});
	SendRequest(CMD_REQ_RUNEPAGE_INFO);
}

void OnRuneSold(const SCMessage &)
{
	SendRequest(CMD_REQ_ITEMBAG_INFO, &CSMessage::csReqItemBagInfo, {.iSource = 1});
}

constexpr ServerAnswer answers[] = {
	{CMD_ERROR_MSG, OnError},
	{CMD_VERSION_MUSTUPDATE, OnMustUpdate},
	{CMD_NOTIFY, OnNotice},
	{CMD_RESUME_CURSTATE, [](const SCMessage &) { UINetTipsSgl::Hidden(); }},
	{CMD_QUERY_BINDACCOUNT, OnBindAccountQueried},
	{CMD_DO_BINDACCOUNT, OnAccountBound},
	{CMD_MAIL_LIST, OnMailList},
	{CMD_MAIL_DELETE, PassOn<EVENT_MAIL_DELETE, &SCMessage::scMailDelete>},
	{CMD_MAIL_GET_ATTACHMENT, OnMailAttachment},
	{CMD_MAIL_RED_NOTICE, OnMailNotice},
	{CMD_PUSH_ASSERT, OnAssetsPushed},
	{CMD_PUSH_SERVER_DATA, OnActivityCounters},
	{CMD_DAY_TASK_REQ, OnDayTasks},
	{CMD_DAY_TASK_GET_REWARD, OnDayTaskReward},
	{CMD_DAY_TASK_GET_CHEST_REWARD, OnDayTaskChest},
	{CMD_DAY_TASK_REQ_RED, OnDayTaskNews},
	{CMD_QUERY_SIGNIN, OnSignIn},
	{CMD_SIGNIN_GETAWARD, OnSignInAward},
	{CMD_GETAWARD_TANK, OnAward},
	{CMD_CDKEY_COVERT, PassOn<EVENT_TANK_CDKEY_CONVERT_FINISH, &SCMessage::scConvertCDKey>},
	{CMD_QUERY_FUNC_OPEN, PassOn<EVENT_QUERY_OPEN_FUNCS, &SCMessage::scQueryFuncOpen>},

	// For the battle modes.
	{CMD_FAST_JOINGAME, OnJoinGame},
	{CMD_ROOM_SELECT_TANK, PassOn<EVENT_GLOBAL_CMD_ROOM_SELECT_TANK, &SCMessage::scRoomSelectTank>},
	{CMD_ROOM_OTHER_SELECT_TANK, PassOn<EVENT_GLOBAL_CMD_ROOM_OTHER_SELECT_TANK, &SCMessage::scRoomOtherSelectTank>},
	{CMD_SEASON_FINISH, PassOn<EVENT_GLOBAL_CMD_SEASONFINISH, &SCMessage::scSeasonFinish>},
	{CMD_CHAMPIONSHIP_INVITE, OnChampionshipInvite},
	{CMD_TEAM_JOIN_MATCH,
		[](const SCMessage &) { Tell(EVENT_CHAMPIONSHIP_JOINMATCH, EventArgs_ChampionshipJoinMatch()); }},
	{CMD_SKILL_CD_CHG, [](const SCMessage &message) { Tell(EVENT_SKILLCDCHG, {message.scSkillCDChg}); }},
	{CMD_OPEN_RUNE_RED, PassOn<EVENT_RUNE_REDPOINT, &SCMessage::scOpenRuneRed>},
	{CMD_REQ_RUNEPAGE_BRIEF_INFO_IN_ROOM,
		PassOn<EVENT_REQ_ONBATTLE_RUENPAGEINFO, &SCMessage::scReqRunePageBriefInfoInRoom>},
	{CMD_NOTIFY_UDPCHANNEL,
		[](const SCMessage &) { LogInfo("NOTIFY_UDPCHANNEL: the game stays with the connection that it has"); }},
	{CMD_UDP_CHANNEL, [](const SCMessage &) { LogInfo("CMD_UDP_CHANNEL"); }},
	{CMD_UDP_DISCONNECT, [](const SCMessage &) { LogInfo("CMD_UDP_DISCONNECT Time:" + ToText(Time::Game())); }},
	{CMD_OPEN_CHEST, OnChestOpened},
	{CMD_RUNE_DOWN_ITEM, OnRuneTakenOff},
	{CMD_ONEKEY_RUNE_DOWN_ITEM, OnRuneTakenOff},
	{CMD_SELL_RUNEITEM, OnRuneSold},
	{CMD_CHANGE_RUNE_PAGE_NAME, Ask<CMD_REQ_RUNEPAGE_INFO>},
	{CMD_OPEN_RUNE_SLOT, Ask<CMD_REQ_RUNEPAGE_INFO>},
};
}

void HearServer(const SCMessage &message)
{
	ServerAnswer::Hear(answers, message);
}
