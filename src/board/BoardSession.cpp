#include "board/BoardSession.h"

#include "board/PlayerLists.h"
#include "board/UsedElements.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Log.h"
#include "engine/Notebook.h"
#include "engine/Preferences.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "garden/BoardCounters.h"
#include "garden/FoundElements.h"
#include "garden/PlayerMap.h"
#include "garden/SavedParts.h"
#include "garden/TaskReports.h"
#include "model/Ledger.h"
#include "model/LevelRewards.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"
#include "net/PBNetworkWrapper.h"
#include "net/QVNetworkManager.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_login.h"
#include "records/kept_unsaved.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(BoardSession)

using namespace GSProto;

namespace {
constexpr double RoomWarningPause = 60; // seconds
constexpr int NearlyFullText = 90303;

// The time for SaveSchedule, in seconds, but counted in frames. The time after which a silent connection is closed is
// counted in frames, too (CommonConfig::PingInterval). With real time, a slow machine would send a save again while the
// connection is still open, and would take the late answer to the first one for the answer to both.
double SaveTime()
{
	constexpr double framesPerSecond = 30;
	return Time::Frame() / framesPerSecond;
}

// Returns the list that an answer is about. Numbers beyond the lists mean the last one.
int ListOf(const CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO_SC &answer)
{
	return int(std::min(unsigned(answer.eSaveType), unsigned(enSaveMapExternInfoType_ElementAwardFlag)));
}

// Forgets the level, which is computed from the next garden's experience, and the rewards that the player has not seen
// yet.
void ForgetLevels()
{
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		profile->mPlayerLevel = 0;
	*levelRewards::unseen = {};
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

void BoardSession::Save(const std::shared_ptr<PlayerMap> &map, int kinds)
{
	if (!map || map == mHere.map)
		return mHere.saves.Ask(kinds);
	// Here the map is not the current one. If the player has just left it, its scene may still change it; a map of the
	// last player is ignored.
	auto left = std::ranges::find(mLeft, map, &UnsavedMap::map);
	if (left == mLeft.end() && map != mLastMap.lock())
		return;
	if (left == mLeft.end())
		left = mLeft.insert(left, {map->mode, map->activityId, UnsavedMap::EndOf(map->mode, map->activityId), map});
	left->saves.Ask(kinds);
}

bool BoardSession::HasUnsaved() const
{
	return mHere.saves.Unsaved() || !mLeft.empty() || !TaskReports::GetInstance().IsEmpty() ||
		   !Ledger::GetInstance().IsEmpty() || BoardCounters::GetInstance().HasUnsaved();
}

void BoardSession::ForgetPlayer()
{
	WritePage(true); // for the next time that this player signs in
	mHere.map = nullptr;
	mAnswer = {};
	Stand(false);
	mHere.saves = {};
	mLeft.clear();
	mLastMap.reset();
	TaskReports::GetInstance().ForgetAll();
	mOutbox.clear();
	mPage.Close();
	mVisits = {};
	mIsGardenOfOther = false;
	Ledger::GetInstance().Load({});
	ForgetLevels();
	for (const PlayerList &list : PlayerList::All())
		if (list.forget)
			list.forget();
	BoardCounters::GetInstance().ForgetAll();
}

// Called after each sign-in, even when only the connection is new. The server first gets all that is unsaved, and is
// then asked for the map.
void BoardSession::HandleOnRsAuthOkEvent()
{
	if (std::exchange(mIsThrownOut, false)) {
		mPage.Close(); // so that ForgetPlayer does not write it
		ForgetPlayer();
	}
	mIsOnline = true;
	mOutbox.clear();
	mHere.saves.Lose();
	for (UnsavedMap &left : mLeft)
		left.saves.Lose();
	TaskReports::GetInstance().Lose();
	Ledger::GetInstance().Lose();
	if (mPage.Account() != Preferences::GetText(LocalConstKey::UserUUID))
		ReadPage();
	mVisits.SignIn(BoardCounters::GetInstance().Get(eP_TotalTimeInApp), HasUnsaved());
	mIsMapWanted |= onMapCome && !onMapCome.HasLostOwner();
	mAnswer = {};
	mAskAt = 0;
}

// Sends what is unsaved, in three steps that mostly end in different frames: the changes are gathered in the outbox;
// the page with all of them is written to the disk of this device; when that is done, the outbox is sent. Until then,
// nothing more is gathered.
void BoardSession::OnLate()
{
	if (mIsThrownOut)
		return;
	const bool isLast = World::HasQuit();
	if (isLast)
		mHere.saves.Lose(); // unanswered saves are sent once more, as there is no later chance
	if (mIsGuest)
		mHere.saves = {};
	const bool isKnown = !mVisits.IsWaiting(); // whether it is clear which garden counts, the server's or this device's
	const bool isGathering = mIsOnline && isKnown && !mIsGuest && mOutbox.empty();
	// Whether the outbox has waited since an earlier frame, and its page is on the disk now. WritePage may begin to
	// write a newer page, so this is checked before; otherwise the outbox could wait for ever.
	const bool hasWaited = !isGathering && Notebook::IsWritten();
	if (isGathering)
		Gather();
	// The page is written when messages have been gathered, but not in each frame in which they wait: it would never be
	// finished.
	WritePage((isGathering && !mOutbox.empty()) || isLast);
	if (isLast)
		Notebook::Finish();
	if (!mIsOnline || !isKnown)
		return;
	const bool isSafe = mOutbox.empty() || hasWaited || Notebook::IsWritten();
	if (isSafe)
		for (const CSMessage &message : std::exchange(mOutbox, {}))
			PBNetworkWrapper::SendData(message);
	if (isSafe || !IsMapLeaving()) // a disk that hangs does not keep the player from another map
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
		mHere.saves.Ask(SaveMapFlags::Counters);
	}
}

// The server's answers name the part that was saved, but not its map. So only one map is saved at a time.
void BoardSession::GatherSaves()
{
	if (BoardCounters::GetInstance().IsUploadDue())
		mHere.saves.Ask(SaveMapFlags::Counters);
	for (UnsavedMap &left : mLeft)
		if (left.IsOver()) // the server keeps only one festival's map: this one would overwrite the next
			left.saves.Forget(~SaveMapFlags::OfPlayer);
	std::erase_if(mLeft, [](const UnsavedMap &left) { return !left.saves.Unsaved(); });
	for (UnsavedMap &left : mLeft) {
		// Once the server has been asked for this map, nothing more of it is sent, as the server's answer would lack
		// it.
		const bool isComingBack = IsAsked() && left.mode == mHere.mode;
		if (isComingBack ? left.saves.IsUnderway() : Upload(left, SaveMapFlags::All))
			return;
	}
	int always = SaveMapFlags::Counters;
	for (const PlayerList &list : PlayerList::All())
		if (list.forget)
			always |= list.kind;
	Upload(mHere, mIsStanding ? SaveMapFlags::All : always);
}

// Returns false when the map has become too large for the server's answer. It then stays on this device until the
// player has made room. Warns the player when little room is left.
bool BoardSession::HasRoom(const UnsavedMap &unsaved)
{
	const PlayerMap::Room room =
		unsaved.map ? unsaved.map->RoomFor(unsaved.SaveOf(SaveMapFlags::TileLayer1)) : PlayerMap::Room::Enough;
	if (room != PlayerMap::Room::Enough && Time::Real() >= mTellRoomAt) {
		mTellRoomAt = Time::Real() + RoomWarningPause;
		SampleTipsSgl::Open(TextOf(NearlyFullText), TipsType::Warn);
	}
	return room != PlayerMap::Room::None;
}

// Adds to the outbox what is due of this map. Returns whether any save of this map still waits for an answer.
bool BoardSession::Upload(UnsavedMap &unsaved, int allowed)
{
	if (!FoundElements::GetInstance().IsLoaded())
		allowed &= ~(SaveMapFlags::ElementFlag | SaveMapFlags::ElementAwardFlag);
	if (!BoardCounters::GetInstance().IsComplete())
		allowed &= ~SaveMapFlags::Counters;
	SaveSchedule &saves = unsaved.saves;
	int kinds = saves.Begin(SaveTime(), allowed);
	constexpr int growing = SaveMapFlags::TileLayer1 | SaveMapFlags::Bubble;
	if (kinds & growing && !HasRoom(unsaved)) {
		saves.End(kinds & ~SaveMapFlags::OfPlayer, false, SaveTime());
		kinds &= SaveMapFlags::OfPlayer;
	}
	for (const SavedPart &part : savedParts) {
		if (!(kinds & part.kind))
			continue;
		mOutbox.push_back(unsaved.SaveOf(part.kind));
		if (part.kind == SaveMapFlags::Counters)
			BoardCounters::GetInstance().BeginUpload();
	}
	if (kinds != 0)
		TaskReports::GetInstance().BeginSave();
	return saves.IsUnderway();
}

void BoardSession::OnReceive(const SCMessage &message)
{
	switch (message.iCmd) {
	case CMD_QUERY_ASSETS:
		OnAssets(message.scQueryAssets->assets);
		break;
	case CMD_QUERY_PLAYER_DIY_MAP:
		OnMap(message.scQueryPlayerDIYMap);
		break;
	case CMD_SAVE_PLAYER_DIY_MAP:
		OnSaved(FindSavedPart(&SavedPart::layer, message.scSavePlayerDIYMap->iIndex).kind,
			message.scSavePlayerDIYMap->iResult == 0);
		break;
	case CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO:
		OnSaved(FindSavedPart(&SavedPart::list, ListOf(*message.scSavePlayerdiymapExterninfo)).kind,
			message.scSavePlayerdiymapExterninfo->iResult == 0);
		break;
	case CMD_CHANGE_COREPROP:
		BoardCounters::GetInstance().EndUpload(message.scChangeCoreprop->iResult == 0);
		OnSaved(SaveMapFlags::Counters, message.scChangeCoreprop->iResult == 0);
		break;
	case CMD_USEBLOCKID:
		usedElements::Hear(*message.scUseblockid);
		break;
	case CMD_ITEMBAG:
		usedElements::Hear(*message.scItemBag);
		break;
	case CMD_KICK_OFF:
		mIsThrownOut = message.scKickOff && message.scKickOff->iReason >= 0;
		break;
	case CMD_ERROR_MSG:
		// The error does not say what is refused, so all that is under way is saved again, which does no harm. Before
		// the sign-in nothing is under way.
		if (mIsOnline)
			OnSaved(SaveMapFlags::All, false);
		break;
	}
}

void BoardSession::OnAssets(const RecordRef<AccountAssets> &assets)
{
	const Visits::Last last = assets ? mVisits.HearAccount(*assets) : Visits::NotNew;
	if (last == Visits::NotNew)
		return;
	if (last == Visits::Elsewhere)
		TakeGardenOfServer(assets);
	BoardCounters::GetInstance().Set(eP_DDNAEventSequenceId, mVisits.Number());
	mHere.saves.Ask(SaveMapFlags::Counters);
}

void BoardSession::TakeGardenOfServer(const RecordRef<AccountAssets> &assets)
{
	LogWarning("this garden has grown elsewhere since; what this device had kept of it does not count any more");
	mIsGardenOfOther = HasUnsaved();
	const bool isGardenLost = mHere.saves.Unsaved() || !mLeft.empty() || BoardCounters::GetInstance().HasUnsaved();
	mHere.map = nullptr; // its scene stays until the next map comes, but is not saved
	mLastMap.reset();
	Stand(false);
	mHere.saves = {};
	mLeft.clear();
	TaskReports::GetInstance().ForgetAll();
	Ledger::GetInstance().HearOfOthers(isGardenLost);
	FoundElements::GetInstance().ForgetAwards();
	BoardCounters::GetInstance().ForgetAll();
	ForgetLevels();
	TankSystem::RefreshTankSystem(assets);
}

void BoardSession::OnSaved(int kinds, bool isSaved)
{
	// The answer to a save shows that the server also has the task reports that were sent before it. They are removed
	// from the page, and are not sent again.
	if (TaskReports::GetInstance().EndSave())
		mPage.BeDue();
	for (UnsavedMap &left : mLeft) {
		if (left.saves.IsUnderway())
			return left.saves.End(kinds, isSaved, SaveTime());
	}
	mHere.saves.End(kinds, isSaved, SaveTime());
}

Kept::Unsaved BoardSession::WhatIsUnsaved() const
{
	Kept::Unsaved page;
	for (const UnsavedMap &left : mLeft)
		left.Note(page);
	if (!mIsGuest)
		mHere.Note(page);
	const BoardCounters &counters = BoardCounters::GetInstance();
	if (counters.HasUnsaved())
		page.counters = counters.ToText();
	TaskReports::GetInstance().Note(page);
	Ledger::GetInstance().Note(page);
	page.secondsInApp = counters.Get(eP_TotalTimeInApp);
	mVisits.Note(page);
	return page;
}

void BoardSession::WritePage(bool isNeeded)
{
	if (mPage.IsOpen() && (isNeeded || mPage.IsDue()))
		mPage.Write(WhatIsUnsaved());
}

// Loads the page that this device has for the account that signs in. The answer with the server's account then decides
// whether the page counts.
void BoardSession::ReadPage()
{
	const Kept::Unsaved page = mPage.Open(Preferences::GetText(LocalConstKey::UserUUID));
	if (page.account.empty())
		return;
	for (UnsavedMap &left : UnsavedMap::Read(page))
		mLeft.push_back(std::move(left));
	TaskReports::GetInstance().Load(page);
	if (!page.counters.empty())
		BoardCounters::GetInstance().Restore(page.counters);
	Ledger::GetInstance().Load(page);
	mVisits.Load(page);
}
