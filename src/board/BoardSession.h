#pragma once

#include "board/UnsavedMap.h"
#include "board/UnsavedPage.h"
#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"
#include "engine/Record.h"
#include "garden/MapMode.h"
#include "garden/Visits.h"
#include "records/gs_board.h"
#include "records/gs_message.h"

#include <memory>
#include <vector>

class PlayerMap;

// Keeps the game and the server's copy of it the same: the maps, the counters, the deals of the ledger, and what was
// done for the tasks. It outlives scenes and connections: it knows what has changed, what is on its way, and what must
// be sent again, and nobody else saves. The scene shows the map that the session holds (see TileMapEditorManager).
//
// What the server does not have yet also stands on a page of this device (UnsavedPage). It is written before anything
// is sent, and each second while answers are missing. So a start is the same as a reconnection after a long break.
class BoardSession : public QVMonoSignleton<BoardSession> {
public:
	// Leaves the current map, which goes on being saved, and asks the server for another one, or for the same again.
	void Enter(eMapMode mode, int activityId);
	// Hands the scene a map to build: when the server has answered, and anew after each new connection. Nothing of the
	// map is saved until EndBuilding says that it is whole; if it is not, the server is asked again.
	Handler<const std::shared_ptr<PlayerMap> &> onMapCome;
	// The server has sent several damaged maps in a row. The session goes on asking for a sound one.
	Handler<> onMapsDamaged;
	void EndBuilding(bool isWhole);
	// The scene is gone. What the player is given for the map waits for the next scene.
	void EndShowing();

	// Something of these kinds has changed (SaveMapFlags), on this map or for the player. It is sent at the end of a
	// frame, as it is then.
	void Save(const std::shared_ptr<PlayerMap> &map, int kinds);
	bool HasUnsaved() const;
	// The map is another player's, until the next one is entered: nothing is sent, and nothing of it is kept.
	void BeGuest(bool isGuest) { mIsGuest = isGuest; }

	// Another player has signed in: nothing of the last one may reach the new account.
	void ForgetPlayer();

protected:
	void OnCreated() override;
	void OnFrame() override;
	void OnLate() override;
	void OnDestroyed() override;

private:
	void HandleOnRsAuthOkEvent();
	void OnConnectionChanged(bool) { mIsOnline = false; }
	void OnConnectionClosed() { mIsOnline = false; }
	void OnReceive(const GSProto::SCMessage &message);
	void OnAssets(const RecordRef<GSProto::AccountAssets> &assets);
	void TakeGardenOfServer(const RecordRef<GSProto::AccountAssets> &assets);
	void OnSaved(int kinds, bool isSaved);

	// SessionMaps.cpp
	bool IsAsked() const;
	bool IsMapLeaving() const;
	void AskForMap();
	void OnMap(const RecordRef<GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC> &answer);
	void TakeMap();
	std::shared_ptr<PlayerMap> ReadMap(GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);
	void ReadPlayerState(const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);
	void Stand(bool isStanding);

	void Gather();
	void GatherReports();
	void GatherSaves();
	bool Upload(UnsavedMap &unsaved, int allowed);
	bool HasRoom(const UnsavedMap &unsaved);

	Kept::Unsaved WhatIsUnsaved() const;
	void WritePage(bool isNeeded);
	void ReadPage();

	UnsavedMap mHere; // the map on which the player is
	bool mIsGuest = false;
	std::vector<UnsavedMap> mLeft; // the other ones, until the server has them
	std::weak_ptr<PlayerMap> mLastMap;

	std::vector<GSProto::CSMessage> mOutbox; // sent as soon as the page is written
	UnsavedPage mPage;
	Visits mVisits;

	bool mIsOnline = true;         // signed in, and still connected
	bool mIsThrownOut = false;     // as a rule by a sign-in on another device: nothing of this game counts any more
	bool mIsGardenOfOther = false; // another garden has replaced unsaved changes made here; told once the map shows
	bool mIsMapWanted = false;
	RecordRef<GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC> mAnswer; // waits until nothing combines on the board
	bool mIsStanding = false;                                // the scene shows the map, and nothing newer is on its way
	int mDamagedMaps = 0;                                    // in a row
	double mAskAt = 0;                                       // times are seconds of real time
	double mTakeAt = 0;
	double mTellRoomAt = 0;

	DESCRIBED(BoardSession, Component)
};
