#pragma once

#include "board/UnsavedPage.h"
#include "config/AwardList.h"
#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "engine/Record.h"
#include "garden/MapMode.h"
#include "garden/SaveSchedule.h"
#include "records/gs_board.h"
#include "records/gs_message.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

class PlayerMap;
struct Cell;

namespace Kept {
struct Save;
}

// What EVENT_MAP_EDIT_RESOURCE_COLLECT carries: something that a used element has given, and where.
struct EventArgs_ResourceCollectInfo {
	Award award;
	Vec3 pos;
};

// Keeps what the player does and what the server has of it the same: the maps, the counters, the deals of the ledger,
// and what was done for the tasks. It outlives scenes and connections: it knows what has changed, what is on its way,
// and what must be sent again, and nobody else saves. The scene shows the map that it holds (see TileMapEditorManager).
//
// What the server does not have yet also stands on a page of this device (UnsavedPage). It is written before anything
// leaves, and each second while answers are missing. So a start is nothing but a long reconnection.
class BoardSession : public QVMonoSignleton<BoardSession> {
public:
	// Leaves the current map, which goes on being saved, and asks the server for another one, or for the same again.
	void Enter(eMapMode mode, int activityId);
	// Brings the map when the server has answered, and another one after each new connection. The scene builds it.
	// Until that has ended well nothing of it is saved; if it has not, the server is asked again.
	Handler<const std::shared_ptr<PlayerMap> &> onMapCome;
	// The server has given one damaged map after the other. It goes on being asked.
	Handler<> onMapsDamaged;
	void EndBuilding(bool isWhole);
	// The scene is gone. What is given for the map waits for the next one.
	void EndShowing();

	// Something of these kinds has changed (SaveMapFlags), on this map or for the player. It leaves at the end of a
	// frame, as it is then.
	void Save(const std::shared_ptr<PlayerMap> &map, int kinds);
	bool HasUnsaved() const;
	// The map is another player's, until the next one is entered: nothing leaves, and nothing of it is kept.
	void BeGuest(bool isGuest) { mIsGuest = isGuest; }

	// An element is used up for something that the server gives. If it refuses, the element comes back.
	void UseBlock(int element, Cell cell);

	// Some things in the bag are elements for one of the maps: "0#2#601" is element 601 for the home map.
	struct BagElement {
		int element = 0; // 0: it is something else
		eMapMode mode = eMM_MainGame;
	};
	static BagElement ElementInBag(int item);
	// What a used one has given floats above the board, where the player looks.
	bool GiveElement(int element);

	// Another player has signed in: nothing of the last one may reach the new account.
	void ForgetPlayer();

protected:
	void OnCreated() override;
	void OnFrame() override;
	void OnLate() override;
	void OnDestroyed() override;

private:
	// A map with something that the server does not have yet. The player has left it, or the game has ended since; then
	// there are only the requests that save it.
	struct LeftMap {
		eMapMode mode;
		int activityId;
		std::shared_ptr<PlayerMap> map;
		std::map<int, std::string> requests; // by kind
		SaveSchedule saves;
		int until = 0; // when the festival of this map ends, by the server's clock in seconds

		bool IsOver() const;
		bool Is(eMapMode other, int otherActivity) const { return mode == other && activityId == otherActivity; }
		GSProto::CSMessage SaveOf(int kind) const;
	};

	void HandleOnRsAuthOkEvent();
	void OnConnectionChanged(bool) { mIsOnline = false; }
	void OnConnectionClosed() { mIsOnline = false; }
	void OnReceive(const GSProto::SCMessage &message);
	void OnAssets(const RecordRef<GSProto::AccountAssets> &assets);
	void OnBlockUsed(const GSProto::CMD_USEBLOCKID_SC &answer);
	void OnBagUsed(const GSProto::CMD_ITEMBAG_SC &answer);
	void OnSaved(int kinds, bool isSaved);
	bool IsAsked() const;
	void Stand(bool isStanding);
	void TakeMap();
	std::shared_ptr<PlayerMap> ReadMap(GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);
	void AddUnsaved(GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer) const;
	void ReadPlayerState(const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);

	void Gather();
	void GatherReports();
	void GatherSaves();
	bool Upload(
		const std::function<GSProto::CSMessage(int)> &saveOf, SaveSchedule &saves, int allowed, const PlayerMap *map);
	bool HasRoom(const PlayerMap &map, const GSProto::CSMessage &elements);
	void AskForMap();

	Kept::Unsaved WhatIsUnsaved() const;
	void WritePage(bool isNeeded);
	void ReadPage();
	void TakeSave(const Kept::Save &save);

	eMapMode mMode = eMM_MainGame;
	int mActivityId = -1;
	int mUntil = 0; // when its festival ends
	std::shared_ptr<PlayerMap> mMap;
	bool mIsGuest = false;
	SaveSchedule mSaves; // of the map and of the player
	std::vector<LeftMap> mLeftMaps;
	std::weak_ptr<PlayerMap> mLastMap;

	std::vector<GSProto::CSMessage> mOutbox; // leaves as soon as the page is written
	UnsavedPage mPage;
	int mSecondsKept = -1; // how long the player had played when the page was written from which this run began

	bool mIsOnline = true;     // signed in, and still connected
	bool mIsThrownOut = false; // the player goes on elsewhere, and nothing of this game counts any more
	bool mIsMapWanted = false;
	RecordRef<GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC> mAnswer; // until the board has come to rest
	bool mIsStanding = false;                                // the scene shows the map, and nothing newer is on its way
	int mDamagedMaps = 0;                                    // in a row
	double mAskAt = 0;                                       // times are seconds of real time
	double mTakeAt = 0;
	double mTellRoomAt = 0;

	DESCRIBED(BoardSession, Component)
};
