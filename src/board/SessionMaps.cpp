// How BoardSession gets a map: it asks the server, adds to the answer what the server did not have yet, and hands the
// map to the scene between two combines.

#include "board/BoardSession.h"
#include "board/GameElements.h"
#include "board/PlayerLists.h"
#include "config/TextOf.h"
#include "core/LocalConstKey.h"
#include "core/ZipHelper.h"
#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Time.h"
#include "garden/PlayerMap.h"
#include "model/Ledger.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "records/gs_login.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

using namespace GSProto;

namespace {
constexpr double LongestWait = 10; // seconds until a map is asked for again
constexpr double PauseAfterBadMap = 5;
constexpr double LongestCombine = 2;
constexpr int DamagedMapsToTell = 3;
constexpr int GardenOfOtherText = 90304;
}

void BoardSession::Enter(eMapMode mode, int activityId)
{
	mLastMap = mHere.map;
	if (mHere.map && mHere.saves.Unsaved())
		mLeft.push_back(std::exchange(mHere, {}));
	mHere = {mode, activityId, UnsavedMap::EndOf(mode, activityId), nullptr, {}, mHere.saves};
	mAnswer = {};
	mIsGuest = false;
	Stand(false);
	mIsMapWanted = true;
	mAskAt = 0;
}

bool BoardSession::IsAsked() const
{
	return mIsMapWanted && Time::Real() < mAskAt;
}

// Whether there may be unsaved changes of the wanted map. The server must get them before it is asked for the map.
bool BoardSession::IsMapLeaving() const
{
	return mHere.map || std::ranges::count(mLeft, mHere.mode, &UnsavedMap::mode) > 0;
}

void BoardSession::AskForMap()
{
	if (!mIsMapWanted || IsAsked())
		return;
	SendRequest(CMD_QUERY_PLAYER_DIY_MAP, &CSMessage::csQueryPlayerDIYMap,
		{.iGameRule = GameRuleOf(mHere.mode),
			.strQueryUUID = Preferences::GetText(LocalConstKey::UserUUID),
			.iActivityID = mHere.activityId});
	Stand(false);
	mAskAt = Time::Real() + LongestWait;
}

void BoardSession::OnMap(const RecordRef<CMD_QUERY_PLAYER_DIY_MAP_SC> &answer)
{
	if (answer->iGameRule != GameRuleOf(mHere.mode))
		return;
	mAnswer = answer;
	mTakeAt = Time::Real() + LongestCombine;
}

// A new map replaces the last one only while nothing combines, so that no combine is undone.
void BoardSession::OnFrame()
{
	if (mAnswer && (!mHere.map || !mHere.map->board.IsCombining() || Time::Real() >= mTakeAt))
		TakeMap();
}

void BoardSession::TakeMap()
{
	mIsMapWanted = false;
	try {
		CMD_QUERY_PLAYER_DIY_MAP_SC answer = *std::exchange(mAnswer, {});
		const std::shared_ptr<PlayerMap> map = ReadMap(answer);
		if (mHere.mode == eMM_MainGame)
			ReadPlayerState(answer);
		// The server keeps one activity map at a time, so what it did not get of another activity's map is dropped.
		std::erase_if(mLeft, [this](const UnsavedMap &left) {
			if (left.Is(mHere.mode, mHere.activityId))
				mHere.saves.Ask(left.saves.Unsaved());
			return left.mode == mHere.mode;
		});
		mHere.map = map;
		if (map->isRearranged)
			mHere.saves.Ask(SaveMapFlags::TileLayer1 | SaveMapFlags::Bubble);
	} catch (const FormatError &error) {
		LogError(std::string("the map is damaged and is asked for again: ") + error.what());
		if (++mDamagedMaps == DamagedMapsToTell)
			onMapsDamaged();
		return EndBuilding(false);
	}
	mDamagedMaps = 0;
	mHere.map->onChange.Add([this, map = std::weak_ptr(mHere.map)](int kinds) { Save(map.lock(), kinds); });
	onMapCome(mHere.map);
}

// Reads the map together with what the server did not have yet. If that fails, the server's map counts as it is.
std::shared_ptr<PlayerMap> BoardSession::ReadMap(CMD_QUERY_PLAYER_DIY_MAP_SC &answer)
{
	auto read = [this](const auto &map) {
		return std::make_shared<PlayerMap>(mHere.mode, mHere.activityId, map, GameElements::GetInstance());
	};
	try {
		CMD_QUERY_PLAYER_DIY_MAP_SC whole = answer;
		for (const UnsavedMap &left : mLeft)
			if (left.Is(mHere.mode, mHere.activityId))
				left.PutInto(whole, SaveMapFlags::All);
		if (mHere.map)
			mHere.PutInto(whole, ~SaveMapFlags::OfPlayer);
		const std::shared_ptr<PlayerMap> map = read(whole);
		answer = whole;
		return map;
	} catch (const std::exception &error) {
		const std::shared_ptr<PlayerMap> map = read(answer);
		LogError(std::string("what the server did not have yet of this map cannot be read: ") + error.what());
		std::erase_if(mLeft, [this](const UnsavedMap &left) { return left.mode == mHere.mode; });
		mHere.saves.Forget(~SaveMapFlags::OfPlayer);
		return map;
	}
}

void BoardSession::ReadPlayerState(const CMD_QUERY_PLAYER_DIY_MAP_SC &answer)
{
	auto state = Decode<stExternInfo>(answer.byCompressedExternInfo);
	if (!state.bylstElementFlag.empty())
		state.lstElementFlag = Decode<stExternInfo>(ZipHelper::Decompress(state.bylstElementFlag)).lstElementFlag;
	if (!state.bylstElementAwardFlag.empty())
		state.lstElementAwardFlag =
			Decode<stExternInfo>(ZipHelper::Decompress(state.bylstElementAwardFlag)).lstElementAwardFlag;
	for (const PlayerList &list : PlayerList::All()) {
		// Whether a newer state of this list waits to be saved together with this map.
		auto hasNewer = [&list](
							const UnsavedMap &unsaved) { return unsaved.map && unsaved.saves.Unsaved() & list.kind; };
		if (!list.forget && (hasNewer(mHere) || std::ranges::any_of(mLeft, hasNewer)))
			continue;
		if (!list.load(state))
			mHere.saves.Ask(list.kind);
	}
}

void BoardSession::EndBuilding(bool isWhole)
{
	Stand(isWhole && !mIsMapWanted);
	if (isWhole && std::exchange(mIsGardenOfOther, false))
		SampleTipsSgl::Open(TextOf(GardenOfOtherText));
	if (isWhole)
		return;
	mIsMapWanted = true;
	mAskAt = Time::Real() + PauseAfterBadMap;
}

// Sets whether the scene shows the map. The ledger must know it: it may add elements only to a map that will be saved.
void BoardSession::Stand(bool isStanding)
{
	mIsStanding = isStanding;
	Ledger::GetInstance().SetMap(mHere.mode, mHere.until, isStanding && !mIsGuest);
}

void BoardSession::EndShowing()
{
	Ledger::GetInstance().SetMap(mHere.mode, mHere.until, false);
}
