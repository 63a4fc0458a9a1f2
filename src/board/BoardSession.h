#pragma once

#include "board/MapMode.h"
#include "board/SaveSchedule.h"
#include "config/AwardList.h"
#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "engine/Record.h"

#include <deque>
#include <memory>
#include <vector>

class PlayerMap;
class Value;
struct Cell;

namespace GSProto {
struct CMD_ITEMBAG_SC;
struct CMD_QUERY_PLAYER_DIY_MAP_SC;
struct CMD_USEBLOCKID_SC;
struct CSMessage;
struct SCMessage;
}

// What EVENT_MAP_EDIT_RESOURCE_COLLECT carries: something that a used element has given, and where.
struct EventArgs_ResourceCollectInfo {
	Award award;
	Vec3 pos;
};

// Keeps what the player does on the maps and what the server has of it the same. It outlives scenes and connections:
// it knows what has changed, what is on its way, and what must be sent again, and nobody else saves. The scene shows
// the map that it holds (see TileMapEditorManager).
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

	// Something of these kinds has changed (SaveMapFlags), on this map or for the player. It leaves at the end of a
	// frame, as it is then.
	void Save(const std::shared_ptr<PlayerMap> &map, int kinds);
	bool HasUnsaved() const;
	bool HasUnsaved(int kinds) const; // of these, on any map
	// The map is another player's, until the next one is entered: nothing leaves, and nothing of it is kept.
	void BeGuest(bool isGuest) { mIsGuest = isGuest; }

	// An element is used up for something that the server gives. It never leaves twice: a reward would be paid twice.
	void UseBlock(int element, Cell cell);

	// Some things in the bag are elements for one of the maps: "0#2#601" is element 601 for the home map.
	struct BagElement {
		int element = 0; // 0: it is something else
		eMapMode mode = eMM_MainGame;
	};
	static BagElement ElementInBag(int item);

	// Another player has signed in: nothing of the last one may reach the new account.
	void ForgetPlayer();

protected:
	void OnCreated() override;
	void OnFrame() override;
	void OnLate() override;
	void OnDestroyed() override;

private:
	struct LeftMap {
		std::shared_ptr<PlayerMap> map;
		SaveSchedule saves;
	};

	void HandleOnRsAuthOkEvent(int, const Value &);
	void OnConnectionChanged(bool) { mIsOnline = false; }
	void OnConnectionClosed() { mIsOnline = false; }
	void OnReceive(const GSProto::SCMessage &message);
	void OnBlockUsed(const GSProto::CMD_USEBLOCKID_SC &answer);
	void OnBagUsed(const GSProto::CMD_ITEMBAG_SC &answer);
	void GiveElement(eMapMode mode, int element);
	void GiveWaiting();
	void OnSaved(int kinds, bool isSaved);
	bool IsAsked() const;
	void TakeMap();
	void AddUnsaved(GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer) const;
	void ReadPlayerState(const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);

	void SendSaves();
	bool Upload(PlayerMap *map, SaveSchedule &saves, int allowed);
	void SendNextUse();
	void AskForMap();

	eMapMode mMode = eMM_MainGame;
	int mActivityId = -1;
	std::shared_ptr<PlayerMap> mMap;
	bool mIsGuest = false;
	SaveSchedule mSaves;            // of the map and of the player
	std::vector<LeftMap> mLeftMaps; // with something that the server does not have yet
	std::weak_ptr<PlayerMap> mLastMap;
	std::deque<GSProto::CSMessage> mUses;

	bool mIsOnline = true; // signed in, and still connected
	bool mIsMapWanted = false;
	RecordRef<GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC> mAnswer; // until the board has come to rest
	bool mIsStanding = false;                                // the scene shows the map, and nothing newer is on its way
	int mDamagedMaps = 0;                                    // in a row
	double mAskAt = 0;                                       // times are seconds of real time
	double mTakeAt = 0;
	double mNextUseAt = 0;

	DESCRIBED(BoardSession, Component)
};
