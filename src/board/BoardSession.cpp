#include "board/BoardSession.h"

#include "board/BoardLife.h"
#include "board/GameElements.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/ItemFactory.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/NumberLists.h"
#include "core/ServerClock.h"
#include "core/ZipHelper.h"
#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/Notebook.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/PlayerMap.h"
#include "garden/SavedParts.h"
#include "garden/TaskReports.h"
#include "garden/rules/ElementId.h"
#include "model/ActivityManager.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"
#include "net/QVNetworkManager.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_login.h"
#include "records/kept_unsaved.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(BoardSession)

using namespace GSProto;

namespace {
constexpr double LongestWait = 10; // for a map, before it is asked for again
constexpr double PauseAfterBadMap = 5;
constexpr int DamagedMapsToTell = 3;
constexpr double LongestCombine = 2;
constexpr double PauseOfRoom = 60; // between two words about it
constexpr int NearlyFullText = 90303;

constexpr int ToBoard = 2; // in an item's effect

// An element from the bag comes to its map, perhaps on the next visit.
const Deed giveElement("element from the bag", [](const std::string &element) {
	return BoardSession::GetInstance().GiveElement(TryReadInt(element).value_or(0));
});

// What belongs to the player is kept with the home map, whichever one is open.
CSMessage SaveOfPlayer(int kind)
{
	const FoundElements &found = FoundElements::GetInstance();
	switch (kind) {
	case SaveMapFlags::ElementFlag:
		return ExtraStateSave(enSaveMapExternInfoType_ElementFlag, eMM_MainGame, {.lstElementFlag = found.Found()});
	case SaveMapFlags::ElementAwardFlag:
		return ExtraStateSave(
			enSaveMapExternInfoType_ElementAwardFlag, eMM_MainGame, {.lstElementAwardFlag = found.Awards()});
	case SaveMapFlags::ActivityRecord:
		return ActivityManager::GetInstance().SaveActivityRecordsImplement();
	case SaveMapFlags::Counters:
		return {.iCmd = CMD_CHANGE_COREPROP,
			.csChangeCoreprop = CMD_CHANGE_COREPROP_CS{.strProp = BoardCounters::GetInstance().ToText()}};
	}
	throw std::logic_error("nothing of the player is saved by the number " + std::to_string(kind));
}

CSMessage SaveOf(PlayerMap *map, int kind)
{
	return kind & SaveMapFlags::OfPlayer ? SaveOfPlayer(kind) : map->SaveOf(kind);
}

// By the server's clock in seconds. The other maps are always there.
int EndOf(eMapMode mode, int activityId)
{
	const ActivityState *festival = ActivityManager::GetInstance().GetActivityState(activityId);
	return mode == eMM_ActivityMap && festival ? festival->m_EndTime : 0;
}

// The number of the map that a request saves.
int RuleOf(const CSMessage &save)
{
	if (save.csSavePlayerDIYMap && save.csSavePlayerDIYMap->stPlayerMap)
		return save.csSavePlayerDIYMap->stPlayerMap->iGameRule;
	return save.csSsavePlayerdiymapExterninfo ? save.csSsavePlayerdiymapExterninfo->iGameRule : 0;
}
}

bool BoardSession::LeftMap::IsOver() const
{
	return mode == eMM_ActivityMap && ServerClock::GetServerTimeS() >= until;
}

CSMessage BoardSession::LeftMap::SaveOf(int kind) const
{
	const auto request = requests.find(kind);
	return request == requests.end() ? ::SaveOf(map.get(), kind) : Decode<CSMessage>(request->second);
}

void BoardSession::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_ON_RS_AUTH_OK, Bind<&BoardSession::HandleOnRsAuthOkEvent>(this));
	PBNetworkWrapper::mRecvEvent.Add(Bind<&BoardSession::OnReceive>(this));
	PBNetworkWrapper::mConnectEvent.Add(Bind<&BoardSession::OnConnectionChanged>(this));
	PBNetworkWrapper::mCloseEvent.Add(Bind<&BoardSession::OnConnectionClosed>(this));
}

void BoardSession::OnDestroyed()
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&BoardSession::OnReceive>(this));
	PBNetworkWrapper::mConnectEvent.Remove(Bind<&BoardSession::OnConnectionChanged>(this));
	PBNetworkWrapper::mCloseEvent.Remove(Bind<&BoardSession::OnConnectionClosed>(this));
}

void BoardSession::Enter(eMapMode mode, int activityId)
{
	mLastMap = mMap;
	if (mMap && mSaves.Unsaved())
		mLeftMaps.push_back({mMap->mode, mMap->activityId, mMap, {}, std::exchange(mSaves, {}), mUntil});
	mMap = nullptr;
	mAnswer = {};
	mIsGuest = false;
	mMode = mode;
	mActivityId = activityId;
	mUntil = EndOf(mode, activityId);
	Stand(false);
	mIsMapWanted = true;
	mAskAt = 0;
}

void BoardSession::EndBuilding(bool isWhole)
{
	Stand(isWhole && !mIsMapWanted);
	if (isWhole)
		return;
	mIsMapWanted = true;
	mAskAt = Time::Real() + PauseAfterBadMap;
}

// Elements and deeds only reach a board that will be saved as it is.
void BoardSession::Stand(bool isStanding)
{
	mIsStanding = isStanding;
	Ledger::GetInstance().SetMap(mMode, mUntil, isStanding && !mIsGuest);
}

void BoardSession::EndShowing()
{
	Ledger::GetInstance().SetMap(mMode, mUntil, false);
}

void BoardSession::Save(const std::shared_ptr<PlayerMap> &map, int kinds)
{
	if (!map || map == mMap)
		return mSaves.Ask(kinds);
	// The player has just left it, but its scene is still there. A map of the player before never comes back.
	auto left = std::ranges::find(mLeftMaps, map, &LeftMap::map);
	if (left == mLeftMaps.end() && map != mLastMap.lock())
		return;
	if (left == mLeftMaps.end())
		left = mLeftMaps.insert(left, {map->mode, map->activityId, map, {}, {}, EndOf(map->mode, map->activityId)});
	left->saves.Ask(kinds);
}

bool BoardSession::HasUnsaved() const
{
	return mSaves.Unsaved() || !mLeftMaps.empty() || !TaskReports::GetInstance().IsEmpty() ||
		   !Ledger::GetInstance().IsEmpty() || BoardCounters::GetInstance().HasUnsaved();
}

void BoardSession::UseBlock(int element, Cell cell)
{
	const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(element);
	Deal::Awards gives;
	for (const Award &award : ReadAwardList(row.mClickEffect))
		gives.push_back({.iType = award.type,
			.iId = award.id,
			.iVal = award.value != 0 ? award.value : elementId::CountOf(element)});
	Ledger::Begin({.request = {.iCmd = CMD_USEBLOCKID,
					   .csUseblockid = CMD_USEBLOCKID_CS{.iBlockID = elementId::KindOf(element),
						   .iBlockX = cell.x,
						   .iBlockY = cell.y,
						   .iBlockIDValue = elementId::CountOf(element)}},
		.handedOver = {{.iType = enAwardType_Element, .iId = element, .iVal = 1}},
		.serverGives = gives});
}

void BoardSession::ForgetPlayer()
{
	WritePage(true); // for the next time that this player comes
	mMap = nullptr;
	mAnswer = {};
	Stand(false);
	mSaves = {};
	mLeftMaps.clear();
	mLastMap.reset();
	TaskReports::GetInstance().ForgetAll();
	mOutbox.clear();
	mPage.Close();
	Ledger::GetInstance().Load({});
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		profile->mPlayerLevel = 0;
	FoundElements::GetInstance() = {};
	BoardCounters::GetInstance().ForgetAll();
}

// A new connection. First the server gets all that is still unsaved, then it is asked for the map.
void BoardSession::HandleOnRsAuthOkEvent()
{
	if (std::exchange(mIsThrownOut, false)) {
		mPage.Close();
		ForgetPlayer();
	}
	mIsOnline = true;
	mOutbox.clear();
	mSaves.Lose();
	for (LeftMap &left : mLeftMaps)
		left.saves.Lose();
	TaskReports::GetInstance().Lose();
	Ledger::GetInstance().Lose();
	if (mPage.Account() != Preferences::GetText(LocalConstKey::UserUUID))
		ReadPage();
	else if (HasUnsaved())
		mSecondsKept = std::max(BoardCounters::GetInstance().Get(eP_TotalTimeInApp), 0);
	mIsMapWanted |= onMapCome && !onMapCome.HasLostOwner();
	mAnswer = {};
	mAskAt = 0;
}

void BoardSession::OnFrame()
{
	if (mAnswer && (!mMap || !mMap->board.IsCombining() || Time::Real() >= mTakeAt))
		TakeMap();
}

void BoardSession::OnLate()
{
	if (mIsThrownOut)
		return;
	const bool isLast = World::HasQuit();
	if (isLast)
		mSaves.Lose(); // there is no later
	if (mIsGuest)
		mSaves = {};
	const bool isKnown = mSecondsKept < 0; // whether the server's garden or this device's counts
	const bool isGathering = mIsOnline && isKnown && !mIsGuest && mOutbox.empty();
	if (isGathering)
		Gather();
	// Once for all that leaves together: the page may be another one in every frame, and would never be written.
	WritePage((isGathering && !mOutbox.empty()) || isLast);
	if (isLast)
		Notebook::Finish();
	if (!mIsOnline || !isKnown || (!mOutbox.empty() && !Notebook::IsWritten()))
		return;
	for (const CSMessage &message : std::exchange(mOutbox, {}))
		PBNetworkWrapper::SendData(message);
	AskForMap();
	if (isLast)
		QVNetworkManager::SendLast();
}

void BoardSession::Gather()
{
	GatherReports();
	GatherSaves();
	if (std::optional<CSMessage> question = Ledger::GetInstance().Next())
		mOutbox.push_back(*question);
}

void BoardSession::GatherReports()
{
	for (const CMD_IMESSAGELAYER_CS &done : TaskReports::GetInstance().TakeUntold()) {
		mOutbox.push_back({.iCmd = CMD_IMESSAGELAYER, .csImessageLayer = done});
		mSaves.Ask(SaveMapFlags::Counters);
	}
}

// Answers say which part they are about, but not of which map. So one map is saved at a time.
void BoardSession::GatherSaves()
{
	if (BoardCounters::GetInstance().IsUploadDue())
		mSaves.Ask(SaveMapFlags::Counters);
	// The server keeps one festival ground, and the next one would be overwritten.
	std::erase_if(mLeftMaps, [](const LeftMap &left) { return !left.saves.Unsaved() || left.IsOver(); });
	for (LeftMap &left : mLeftMaps) {
		// What is saved after the question is not in the answer.
		const bool isComingBack = IsAsked() && left.mode == mMode;
		if (isComingBack ? left.saves.IsUnderway()
						 : Upload([&left](int kind) { return left.SaveOf(kind); }, left.saves, SaveMapFlags::All,
							   left.map.get()))
			return;
	}
	constexpr int always = SaveMapFlags::OfPlayer & ~SaveMapFlags::ActivityRecord; // those come with the home map
	Upload([this](int kind) { return SaveOf(mMap.get(), kind); }, mSaves, mIsStanding ? SaveMapFlags::All : always,
		mMap.get());
}

// What the server could not give back stays on this device until the player has made room.
bool BoardSession::HasRoom(const PlayerMap &map, const CSMessage &elements)
{
	const PlayerMap::Room room = map.RoomFor(elements);
	if (room != PlayerMap::Room::Enough && Time::Real() >= mTellRoomAt) {
		mTellRoomAt = Time::Real() + PauseOfRoom;
		SampleTipsSgl::Open(TextOf(NearlyFullText), TipsType::Warn);
	}
	return room != PlayerMap::Room::None;
}

bool BoardSession::Upload(
	const std::function<CSMessage(int)> &saveOf, SaveSchedule &saves, int allowed, const PlayerMap *map)
{
	if (!FoundElements::GetInstance().IsLoaded())
		allowed &= ~(SaveMapFlags::ElementFlag | SaveMapFlags::ElementAwardFlag);
	if (!BoardCounters::GetInstance().IsComplete())
		allowed &= ~SaveMapFlags::Counters;
	int kinds = saves.Begin(Time::Real(), allowed);
	constexpr int growing = SaveMapFlags::TileLayer1 | SaveMapFlags::Bubble;
	if (map && kinds & growing && !HasRoom(*map, saveOf(SaveMapFlags::TileLayer1))) {
		saves.End(kinds & ~SaveMapFlags::OfPlayer, false, Time::Real());
		kinds &= SaveMapFlags::OfPlayer;
	}
	for (const SavedPart &part : savedParts) {
		if (!(kinds & part.kind))
			continue;
		mOutbox.push_back(saveOf(part.kind));
		if (part.kind == SaveMapFlags::Counters)
			BoardCounters::GetInstance().BeginUpload();
	}
	if (kinds != 0)
		TaskReports::GetInstance().BeginSave();
	return saves.IsUnderway();
}

bool BoardSession::IsAsked() const
{
	return mIsMapWanted && Time::Real() < mAskAt;
}

void BoardSession::AskForMap()
{
	if (!mIsMapWanted || IsAsked())
		return;
	SendRequest(CMD_QUERY_PLAYER_DIY_MAP, &CSMessage::csQueryPlayerDIYMap,
		{.iGameRule = GameRuleOf(mMode),
			.strQueryUUID = Preferences::GetText(LocalConstKey::UserUUID),
			.iActivityID = mActivityId});
	Stand(false);
	mAskAt = Time::Real() + LongestWait;
}

void BoardSession::OnReceive(const SCMessage &message)
{
	switch (message.iCmd) {
	case CMD_QUERY_ASSETS:
		OnAssets(message.scQueryAssets->assets);
		break;
	case CMD_QUERY_PLAYER_DIY_MAP:
		if (message.scQueryPlayerDIYMap->iGameRule != GameRuleOf(mMode))
			break;
		mAnswer = message.scQueryPlayerDIYMap;
		mTakeAt = Time::Real() + LongestCombine;
		break;
	case CMD_SAVE_PLAYER_DIY_MAP:
		OnSaved(FindSavedPart(&SavedPart::layer, message.scSavePlayerDIYMap->iIndex).kind,
			message.scSavePlayerDIYMap->iResult == 0);
		break;
	case CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO:
		OnSaved(FindSavedPart(&SavedPart::list, message.scSavePlayerdiymapExterninfo->eSaveType).kind,
			message.scSavePlayerdiymapExterninfo->iResult == 0);
		break;
	case CMD_CHANGE_COREPROP:
		BoardCounters::GetInstance().EndUpload(message.scChangeCoreprop->iResult == 0);
		OnSaved(SaveMapFlags::Counters, message.scChangeCoreprop->iResult == 0);
		break;
	case CMD_USEBLOCKID:
		OnBlockUsed(*message.scUseblockid);
		break;
	case CMD_ITEMBAG:
		OnBagUsed(*message.scItemBag);
		break;
	case CMD_KICK_OFF:
		mIsThrownOut = message.scKickOff && message.scKickOff->iReason >= 0;
		break;
	case CMD_ERROR_MSG:
		// It does not say what it refuses. What has been saved is only saved once more.
		OnSaved(SaveMapFlags::All, false);
		break;
	}
}

// More time in the game than this device knows of: somebody has played elsewhere since, and what is there holds.
void BoardSession::OnAssets(const RecordRef<AccountAssets> &assets)
{
	const int kept = assets ? std::exchange(mSecondsKept, -1) : -1;
	if (kept < 0 || assets->iTotalTimeInApp <= kept)
		return;
	LogWarning("this garden has grown elsewhere since; what this device had kept of it does not count any more");
	mMap = nullptr; // its scene goes on until the other one comes, and nobody hears of it
	mLastMap.reset();
	Stand(false);
	mSaves = {};
	mLeftMaps.clear();
	BoardCounters::GetInstance().ForgetAll();
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		profile->mPlayerLevel = 0;
	TankSystem::RefreshTankSystem(assets);
}

void BoardSession::OnBlockUsed(const CMD_USEBLOCKID_SC &answer)
{
	if (answer.iResult != 0)
		return;
	if (mMap) {
		const Vec3 place = TileMapEdit::GetTilePos(mMap->board.GetLand(), {answer.iBlockX, answer.iBlockY});
		for (const Award &award : ReadAwardList(answer.strAward))
			GlobalEventManager::GetInstance().SetEvent(
				EVENT_MAP_EDIT_RESOURCE_COLLECT, EventArgs_ResourceCollectInfo{award, place});
	}
	TankSystem::RefreshTankSystem(answer.updateAssets);
}

BoardSession::BagElement BoardSession::ElementInBag(int item)
{
	const auto &row = ItemFactory::GetInstance().GetItem(item);
	if (!row || row->mItemType != enItemType_Element)
		return {};
	const std::vector<int> effect = Global::SplitToIntArray(row->mUseEffect, '#');
	const bool isForMap = effect.size() == 3 && effect[0] >= 0 && effect[0] < eMM_Num && effect[1] == ToBoard;
	return isForMap ? BagElement{effect[2], eMapMode(effect[0])} : BagElement();
}

void BoardSession::OnBagUsed(const CMD_ITEMBAG_SC &answer)
{
	if (answer.iResult != 0 || answer.iAction != enITEMBAGType_Use)
		return;
	TankSystem::RefreshTankSystem(answer.updateAssets);
	for (const auto &used : answer.lstUsedItems)
		if (const BagElement given = ElementInBag(used->iItemID); given.element > 0)
			for (int i = 0; i < used->iCount; i++)
				Ledger::Begin({.deed = &giveElement, .about = std::to_string(given.element), .map = given.mode});
}

bool BoardSession::GiveElement(int element)
{
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	if (board && board->GetMap() == mMap.get()) {
		boardLife::Keep(element, TileMapEdit::MiddleOfView());
	} else {
		mMap->KeepInBubble(element);
		mSaves.Ask(SaveMapFlags::Bubble);
	}
	return true;
}

void BoardSession::OnSaved(int kinds, bool isSaved)
{
	// Nothing is told twice that has surely been heard.
	if (TaskReports::GetInstance().EndSave())
		mPage.BeDue();
	for (LeftMap &left : mLeftMaps) {
		if (left.saves.IsUnderway())
			return left.saves.End(kinds, isSaved, Time::Real());
	}
	mSaves.End(kinds, isSaved, Time::Real());
}

// A map takes the place of the last one only between two combines, so that none is undone.
void BoardSession::TakeMap()
{
	mIsMapWanted = false;
	try {
		CMD_QUERY_PLAYER_DIY_MAP_SC answer = *std::exchange(mAnswer, {});
		const std::shared_ptr<PlayerMap> map = ReadMap(answer);
		if (mMode == eMM_MainGame)
			ReadPlayerState(answer);
		// The server has one activity map at a time. What it has not taken of another activity's cannot come here.
		std::erase_if(mLeftMaps, [this](const LeftMap &left) {
			if (left.Is(mMode, mActivityId))
				mSaves.Ask(left.saves.Unsaved());
			return left.mode == mMode;
		});
		mMap = map;
		if (map->isRearranged)
			mSaves.Ask(SaveMapFlags::TileLayer1 | SaveMapFlags::Bubble);
	} catch (const FormatError &error) {
		LogError(std::string("the map is damaged and is asked for again: ") + error.what());
		if (++mDamagedMaps == DamagedMapsToTell)
			onMapsDamaged();
		return EndBuilding(false);
	}
	mDamagedMaps = 0;
	mMap->onChange = [this, map = std::weak_ptr(mMap)](int kinds) { Save(map.lock(), kinds); };
	mMap->timers.onChange = [map = mMap.get()] { map->onChange(SaveMapFlags::TileLayer1); };
	onMapCome(mMap);
}

// With what the server did not have yet when it answered. If the map cannot be read with that, the server's counts.
std::shared_ptr<PlayerMap> BoardSession::ReadMap(CMD_QUERY_PLAYER_DIY_MAP_SC &answer)
{
	auto read = [this](const auto &map) {
		return std::make_shared<PlayerMap>(mMode, mActivityId, map, GameElements::GetInstance());
	};
	try {
		CMD_QUERY_PLAYER_DIY_MAP_SC whole = answer;
		AddUnsaved(whole);
		const std::shared_ptr<PlayerMap> map = read(whole);
		answer = whole;
		return map;
	} catch (const std::exception &error) {
		const std::shared_ptr<PlayerMap> map = read(answer);
		LogError(std::string("what the server did not have yet of this map cannot be read: ") + error.what());
		std::erase_if(mLeftMaps, [this](const LeftMap &left) { return left.mode == mMode; });
		mSaves.Forget(~SaveMapFlags::OfPlayer);
		return map;
	}
}

// What the server did not have yet when it answered.
void BoardSession::AddUnsaved(CMD_QUERY_PLAYER_DIY_MAP_SC &answer) const
{
	auto put = [&answer](const auto &saveOf, int kinds) {
		for (const SavedPart &part : savedParts)
			if (kinds & part.kind & ~SaveMapFlags::Counters)
				PutSave(saveOf(part.kind), answer);
	};
	for (const LeftMap &left : mLeftMaps)
		if (left.Is(mMode, mActivityId))
			put([&left](int kind) { return left.SaveOf(kind); }, left.saves.Unsaved());
	if (mMap)
		put([this](int kind) { return mMap->SaveOf(kind); }, mSaves.Unsaved() & ~SaveMapFlags::OfPlayer);
}

void BoardSession::ReadPlayerState(const CMD_QUERY_PLAYER_DIY_MAP_SC &answer)
{
	auto state = Decode<stExternInfo>(answer.byCompressedExternInfo);
	if (!state.bylstElementFlag.empty())
		state.lstElementFlag = Decode<stExternInfo>(ZipHelper::Decompress(state.bylstElementFlag)).lstElementFlag;
	if (!state.bylstElementAwardFlag.empty())
		state.lstElementAwardFlag =
			Decode<stExternInfo>(ZipHelper::Decompress(state.bylstElementAwardFlag)).lstElementAwardFlag;
	if (!(mSaves.Unsaved() & SaveMapFlags::ActivityRecord))
		ActivityManager::GetInstance().InitActivityRecords(state.lstActivityRecord);
	FoundElements &found = FoundElements::GetInstance();
	found.Load(state.lstElementFlag, state.lstElementAwardFlag);
	if (found.Found() != state.lstElementFlag)
		mSaves.Ask(SaveMapFlags::ElementFlag);
	if (found.Awards() != state.lstElementAwardFlag)
		mSaves.Ask(SaveMapFlags::ElementAwardFlag);
}

Kept::Unsaved BoardSession::WhatIsUnsaved() const
{
	Kept::Unsaved page;
	auto keep = [&page](const auto &saveOf, const SaveSchedule &saves, int allowed, int activityId, int until) {
		const int kinds = saves.Unsaved() ? saves.Unconfirmed() & allowed & ~SaveMapFlags::Counters : 0;
		for (const SavedPart &part : savedParts)
			if (kinds & part.kind)
				page.saves.emplace_back(Kept::Save{
					.kind = part.kind, .activity = activityId, .request = Encode(saveOf(part.kind)), .until = until});
	};
	for (const LeftMap &left : mLeftMaps)
		keep([&left](int kind) { return left.SaveOf(kind); }, left.saves, SaveMapFlags::All, left.activityId,
			left.until);
	if (!mIsGuest)
		keep([this](int kind) { return SaveOf(mMap.get(), kind); }, mSaves,
			mMap ? SaveMapFlags::All : SaveMapFlags::OfPlayer, mActivityId, mUntil);
	const BoardCounters &counters = BoardCounters::GetInstance();
	if (counters.HasUnsaved())
		page.counters = counters.ToText();
	TaskReports::GetInstance().Note(page);
	Ledger::GetInstance().Note(page);
	page.secondsInApp = counters.Get(eP_TotalTimeInApp);
	return page;
}

void BoardSession::WritePage(bool isNeeded)
{
	if (mPage.IsOpen() && (isNeeded || mPage.IsDue()))
		mPage.Write(WhatIsUnsaved());
}

// What this device had noted when the game ended. It waits for the server's account, which may know better.
void BoardSession::ReadPage()
{
	mSecondsKept = -1;
	const Kept::Unsaved page = mPage.Open(Preferences::GetText(LocalConstKey::UserUUID));
	if (page.account.empty())
		return;
	for (const auto &save : page.saves)
		TakeSave(*save);
	TaskReports::GetInstance().Load(page);
	if (!page.counters.empty())
		BoardCounters::GetInstance().Restore(page.counters);
	Ledger::GetInstance().Load(page);
	mSecondsKept = std::max(page.secondsInApp, 0);
}

void BoardSession::TakeSave(const Kept::Save &save)
{
	const int mode = RuleOf(Decode<CSMessage>(save.request)) - GameRuleOf(eMM_MainGame);
	if (mode < 0 || mode >= eMM_Num)
		return;
	const int activityId = mode == eMM_MainGame ? -1 : save.activity;
	auto left = std::ranges::find_if(
		mLeftMaps, [=](const LeftMap &left) { return left.Is(eMapMode(mode), activityId) && !left.map; });
	if (left == mLeftMaps.end())
		left = mLeftMaps.insert(left, {eMapMode(mode), activityId, nullptr, {}, {}, save.until});
	left->requests[save.kind] = save.request;
	left->saves.Ask(save.kind);
}
