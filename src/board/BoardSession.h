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

// Keeps the server's copy of the game up to date: the maps, the counters, the deals of the ledger, and what was done
// for the tasks. It outlives scenes and connections: it knows what has changed, what is being saved, and what must be
// sent again, and nobody else saves. The scene shows the map that the session holds (see TileMapEditorManager).
//
// All that the server does not have yet is also kept in a file on this device, the page (UnsavedPage). The page is
// written before anything is sent, and each second while answers are missing. So a start of the game is the same as a
// reconnection after a long break.
class BoardSession : public QVMonoSignleton<BoardSession> {
public:
	// Leaves the current map, which goes on being saved, and asks the server for another one, or for the same again.
	void Enter(eMapMode mode, int activityId);
	// Called with a map that the scene must build: when the server has answered, and again after each new connection.
	// Then the scene must call EndBuilding. Before that, nothing of the map is saved; if it says that the map is not
	// whole, the server is asked again.
	Handler<const std::shared_ptr<PlayerMap> &> onMapCome;
	// Called when the server has sent several damaged maps in a row. The session goes on asking for a sound one.
	Handler<> onMapsDamaged;
	void EndBuilding(bool isWhole);
	// To be called when the scene of the board ends. Elements that the player is given from then on wait for the next
	// scene.
	void EndShowing();

	// Marks these kinds (SaveMapFlags) of a map as changed, or of the player if `map` is null. They are sent at the end
	// of a frame, in the state that they then have.
	void Save(const std::shared_ptr<PlayerMap> &map, int kinds);
	bool HasUnsaved() const;
	// Sets whether the map is another player's. Nothing of such a map is sent or kept, until the next one is entered.
	void BeGuest(bool isGuest) { mIsGuest = isGuest; }

	// To be called when another player signs in. Forgets everything of the last player, so that nothing of it reaches
	// the new account.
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

	// The functions down to Stand are in SessionMaps.cpp.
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
	std::vector<UnsavedMap> mLeft; // maps that the player has left, until the server has all their changes
	std::weak_ptr<PlayerMap> mLastMap;

	std::vector<GSProto::CSMessage> mOutbox; // messages that are sent as soon as the page is written
	UnsavedPage mPage;
	Visits mVisits;

	bool mIsOnline = true;         // whether the player is signed in, and still connected
	bool mIsThrownOut = false;     // whether the server has ended the session, mostly for a sign-in on another device
	bool mIsGardenOfOther = false; // whether the server's garden has replaced unsaved changes; the player is told later
	bool mIsMapWanted = false;
	RecordRef<GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC> mAnswer; // the server's map; waits until nothing combines
	bool mIsStanding = false;                                // whether the scene shows the map, and no newer one is due
	int mDamagedMaps = 0;                                    // damaged maps in a row
	double mAskAt = 0;                                       // this and the following times are seconds of real time
	double mTakeAt = 0;
	double mTellRoomAt = 0;

	DESCRIBED(BoardSession, Component)
};
