#include "board/BoardSession.h"

#include "board/BoardCounters.h"
#include "board/FoundElements.h"
#include "board/PlayerMap.h"
#include "board/TileMapEdit.h"
#include "board/rules/ElementId.h"
#include "config/ItemFactory.h"
#include "core/GameManager.h"
#include "core/Global.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/ZipHelper.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "model/ActivityManager.h"
#include "model/TankSystem.h"
#include "net/QVNetworkManager.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"

#include <algorithm>

DESCRIBE(BoardSession)

using namespace GSProto;

namespace {
constexpr double LongestWait = 10; // for a map, before it is asked for again
constexpr double PauseAfterBadMap = 5;
constexpr int DamagedMapsToTell = 3;
constexpr double LongestCombine = 2;
constexpr double LongestUse = 3.3; // a use that nobody answers holds up the next ones for so long

constexpr int savesInOrder[] = {SaveMapFlags::TileLayer1, SaveMapFlags::TileLayer4, SaveMapFlags::TileLayer5,
	SaveMapFlags::Bubble, SaveMapFlags::Tuvo, SaveMapFlags::ElementFlag, SaveMapFlags::UnlockFlag,
	SaveMapFlags::ActivityRecord, SaveMapFlags::ElementAwardFlag, SaveMapFlags::Counters};

constexpr int ToBoard = 2; // in an item's effect

// Under which the elements that wait for a map are noted on this device.
std::string WaitingNote(eMapMode mode)
{
	return LocalConstKey::FenroWaitingElements + std::to_string(mode);
}

int KindOfLayer(int index)
{
	constexpr int kinds[] = {0, SaveMapFlags::TileLayer1, 0, 0, SaveMapFlags::TileLayer4, SaveMapFlags::TileLayer5};
	return index >= 0 && index < int(std::size(kinds)) ? kinds[index] : 0;
}

int KindOfList(int type)
{
	switch (type) {
	case enSaveMapExternInfoType_Bubble:
		return SaveMapFlags::Bubble;
	case enSaveMapExternInfoType_Tuvo:
		return SaveMapFlags::Tuvo;
	case enSaveMapExternInfoType_ElementFlag:
		return SaveMapFlags::ElementFlag;
	case enSaveMapExternInfoType_UnlockFlag:
		return SaveMapFlags::UnlockFlag;
	case enSaveMapExternInfoType_ActivityRecord:
		return SaveMapFlags::ActivityRecord;
	default:
		return SaveMapFlags::ElementAwardFlag;
	}
}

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
	case SaveMapFlags::Counters:
		return {.iCmd = CMD_CHANGE_COREPROP,
			.csChangeCoreprop = CMD_CHANGE_COREPROP_CS{.strProp = BoardCounters::GetInstance().BeginUpload()}};
	}
	throw std::logic_error("nothing of the player is saved by the number " + std::to_string(kind));
}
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
	// The server has one activity map at a time, so what belongs to another activity cannot follow it there.
	std::erase_if(mLeftMaps, [&](const LeftMap &left) {
		const bool isReplaced = left.map->mode == mode && left.map->activityId != activityId;
		if (isReplaced)
			LogError("the server never took the last changes of the map for activity " +
					 std::to_string(left.map->activityId));
		return isReplaced;
	});
	mLastMap = mMap;
	if (mMap && mSaves.Unsaved())
		mLeftMaps.push_back({mMap, std::exchange(mSaves, {})});
	mMap = nullptr;
	mAnswer = {};
	mIsStanding = false;
	mIsGuest = false;
	mMode = mode;
	mActivityId = activityId;
	mIsMapWanted = true;
	mAskAt = 0;
}

void BoardSession::EndBuilding(bool isWhole)
{
	mIsStanding = isWhole && !mIsMapWanted;
	if (isWhole)
		return;
	mIsMapWanted = true;
	mAskAt = Time::Real() + PauseAfterBadMap;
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
		left = mLeftMaps.insert(left, {map, {}});
	left->saves.Ask(kinds);
}

bool BoardSession::HasUnsaved() const
{
	return mSaves.Unsaved() || !mLeftMaps.empty() || !mUses.empty() || BoardCounters::GetInstance().HasUnsaved();
}

bool BoardSession::HasUnsaved(int kinds) const
{
	return mSaves.Unsaved() & kinds ||
		   std::ranges::any_of(mLeftMaps, [=](const LeftMap &left) { return left.saves.Unsaved() & kinds; });
}

void BoardSession::UseBlock(int element, Cell cell)
{
	mUses.push_back({.iCmd = CMD_USEBLOCKID,
		.csUseblockid = CMD_USEBLOCKID_CS{.iBlockID = elementId::KindOf(element),
			.iBlockX = cell.x,
			.iBlockY = cell.y,
			.iBlockIDValue = elementId::CountOf(element)}});
}

void BoardSession::ForgetPlayer()
{
	if (HasUnsaved())
		LogError("the last player's server never took all that had changed");
	mMap = nullptr;
	mAnswer = {};
	mIsStanding = false;
	mSaves = {};
	mLeftMaps.clear();
	mLastMap.reset();
	mUses.clear();
	FoundElements::GetInstance() = {};
	BoardCounters::GetInstance().ForgetAll();
}

// A new connection. First the server gets all that is still unsaved, then it is asked for the map.
void BoardSession::HandleOnRsAuthOkEvent(int, const Value &)
{
	mIsOnline = true;
	mSaves.Lose();
	for (LeftMap &left : mLeftMaps)
		left.saves.Lose();
	mNextUseAt = 0;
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
	if (!mIsOnline)
		return;
	if (World::HasQuit())
		mSaves.Lose(); // there is no later
	if (mIsGuest) {
		mSaves = {};
	} else {
		SendSaves();
		SendNextUse();
	}
	AskForMap();
	if (World::HasQuit())
		QVNetworkManager::RunNetwork();
}

// Answers say which part they are about, but not of which map. So one map is saved at a time.
void BoardSession::SendSaves()
{
	if (BoardCounters::GetInstance().IsUploadDue())
		mSaves.Ask(SaveMapFlags::Counters);
	std::erase_if(mLeftMaps, [](const LeftMap &left) { return !left.saves.Unsaved(); });
	for (LeftMap &left : mLeftMaps) {
		// What is saved after the question is not in the answer.
		const bool isComingBack = IsAsked() && left.map->mode == mMode;
		if (isComingBack ? left.saves.IsUnderway() : Upload(left.map.get(), left.saves, SaveMapFlags::All))
			return;
	}
	constexpr int always = SaveMapFlags::OfPlayer & ~SaveMapFlags::ActivityRecord; // those come with the home map
	Upload(mMap.get(), mSaves, mIsStanding ? SaveMapFlags::All : always);
}

bool BoardSession::Upload(PlayerMap *map, SaveSchedule &saves, int allowed)
{
	if (!FoundElements::GetInstance().IsLoaded())
		allowed &= ~(SaveMapFlags::ElementFlag | SaveMapFlags::ElementAwardFlag);
	const int kinds = saves.Begin(Time::Real(), allowed);
	for (int kind : savesInOrder) {
		if (!(kinds & kind))
			continue;
		if (kind == SaveMapFlags::ActivityRecord)
			ActivityManager::GetInstance().SaveActivityRecordsImplement();
		else
			PBNetworkWrapper::SendData(kind & SaveMapFlags::OfPlayer ? SaveOfPlayer(kind) : map->SaveOf(kind));
	}
	return saves.IsUnderway();
}

void BoardSession::SendNextUse()
{
	if (mUses.empty() || Time::Real() < mNextUseAt)
		return;
	PBNetworkWrapper::SendData(mUses.front());
	mUses.pop_front();
	mNextUseAt = Time::Real() + LongestUse;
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
	mIsStanding = false;
	mAskAt = Time::Real() + LongestWait;
}

void BoardSession::OnReceive(const SCMessage &message)
{
	switch (message.iCmd) {
	case CMD_QUERY_PLAYER_DIY_MAP:
		if (message.scQueryPlayerDIYMap->iGameRule != GameRuleOf(mMode))
			break;
		mAnswer = message.scQueryPlayerDIYMap;
		mTakeAt = Time::Real() + LongestCombine;
		break;
	case CMD_SAVE_PLAYER_DIY_MAP:
		OnSaved(KindOfLayer(message.scSavePlayerDIYMap->iIndex), message.scSavePlayerDIYMap->iResult == 0);
		break;
	case CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO:
		OnSaved(KindOfList(message.scSavePlayerdiymapExterninfo->eSaveType),
			message.scSavePlayerdiymapExterninfo->iResult == 0);
		break;
	case CMD_CHANGE_COREPROP:
		BoardCounters::GetInstance().EndUpload(message.scChangeCoreprop->iResult == 0);
		OnSaved(SaveMapFlags::Counters, message.scChangeCoreprop->iResult == 0);
		break;
	case CMD_USEBLOCKID:
		mNextUseAt = 0;
		OnBlockUsed(*message.scUseblockid);
		break;
	case CMD_ITEMBAG:
		OnBagUsed(*message.scItemBag);
		break;
	case CMD_ERROR_MSG:
		// It does not say what it refuses. What has been saved is only saved once more.
		OnSaved(SaveMapFlags::All, false);
		break;
	}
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
				GiveElement(given.mode, given.element);
}

// The player may be on another map by now. Then the element waits for the next visit, also when the game ends before.
void BoardSession::GiveElement(eMapMode mode, int element)
{
	if (mMap && mMap->mode == mode) {
		mMap->KeepInBubble(element);
		mSaves.Ask(SaveMapFlags::Bubble);
		return;
	}
	GameManager &notes = GameManager::GetInstance();
	const std::string waiting = notes.GetPlayerPrefs(WaitingNote(mode));
	notes.SetPlayerPrefs(WaitingNote(mode), waiting + (waiting.empty() ? "" : "#") + std::to_string(element));
}

void BoardSession::GiveWaiting()
{
	GameManager &notes = GameManager::GetInstance();
	const std::vector<int> waiting = Global::SplitToIntArray(notes.GetPlayerPrefs(WaitingNote(mMode)), '#');
	if (waiting.empty())
		return;
	notes.SetPlayerPrefs(WaitingNote(mMode), "");
	for (int element : waiting)
		GiveElement(mMode, element);
}

void BoardSession::OnSaved(int kinds, bool isSaved)
{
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
		AddUnsaved(answer);
		auto map = std::make_shared<PlayerMap>(mMode, mActivityId, answer);
		if (mMode == eMM_MainGame)
			ReadPlayerState(answer);
		std::erase_if(mLeftMaps, [this](const LeftMap &left) {
			if (left.map->mode == mMode)
				mSaves.Ask(left.saves.Unsaved());
			return left.map->mode == mMode;
		});
		mMap = map;
	} catch (const FormatError &error) {
		LogError(std::string("the map is damaged and is asked for again: ") + error.what());
		if (++mDamagedMaps == DamagedMapsToTell)
			onMapsDamaged();
		return EndBuilding(false);
	}
	mDamagedMaps = 0;
	mMap->timers.onChange = [this, map = std::weak_ptr(mMap)] { Save(map.lock(), SaveMapFlags::TileLayer1); };
	GiveWaiting();
	onMapCome(mMap);
}

// What the server did not have yet when it answered.
void BoardSession::AddUnsaved(CMD_QUERY_PLAYER_DIY_MAP_SC &answer) const
{
	for (const LeftMap &left : mLeftMaps)
		if (left.map->mode == mMode)
			left.map->PutInto(answer, left.saves.Unsaved());
	if (mMap)
		mMap->PutInto(answer, mSaves.Unsaved());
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
