#pragma once

#include "core/QVMonoSignleton.h"
#include "records/gs_shared.h"

#include <cstdint>
#include <map>
#include <vector>

namespace GSProto {
struct CSMessage;
}

// The timed activities. The tables and the server know them by the same numbers.
enum eActivityType {
	eAT_Build = 1,
	eAT_Chest,
	eAT_Map, // from here on they have boards of their own
	eAT_Map2,
	eAT_Map3,
	eAT_Map4,
};

// What EVENT_ACTIVITY_STATE carries.
struct EventArgs_ActivityState {
	int activity = 0;
	int specialActivity = 0;
	bool isOpen = false;
};
// What EVENT_ACTIVITY_RECEIVE carries: how many rewards the player has taken by now.
struct EventArgs_ActivityReceive {
	int activity = 0;
	int receiveProgress = 0;
	int vipReceiveProgress = 0;
};

// When an activity ends. The server sends this.
struct ActivityState {
	int m_ActivityType = 0;
	std::int64_t m_EndTime = 0; // by the server's clock; 0 while the server does not list the activity
	int m_EndDayOfYear = -1;

	bool IsActive() const { return LeftTime() > 0; }
	int LeftTime() const; // seconds
};

// How far the player has come in an activity.
struct ActivityRecord {
	int m_ActivityType = 0;
	std::int64_t m_EndTime = 0;
	int m_EndDayOfYear = -1;
	int m_ActivityAwardNum = 0; // rewards taken
	int m_ActivityVipAwardNum = 0;
	int m_ActivityAbleAwardNum = 0; // steps reached
	int m_ActivityVip = 0;          // above 0: the better rewards were bought
};

// Knows which activities run, and how far the player has come in each. The server sends the former with every account.
// The latter is saved with the home board, and is kept for some days after the activity, so that no reward is lost.
class ActivityManager : public QVMonoSignleton<ActivityManager> {
public:
	static constexpr int s_MaxTimeAfterActivityEnd = 255600; // seconds

	bool IsActivityActive(int typeId) const;
	// Returns whether an activity runs, and this player has reached the level to take part.
	static bool IsOpenToPlayer(int typeId);
	int GetActivityLeftTime(int typeId) const;
	// Returns null when there is no such activity.
	const ActivityState *GetActivityState(int typeId) const;
	// Returns the activities that are announced.
	std::vector<ActivityState> ScheduleActivityList() const;
	int GetScheduleLeftTime(int typeId) const; // seconds until an announced one begins; 0 for all others
	// Returns the running activity that has a board of its own, or -1.
	static int GetCurrentMapActivityID();
	// Return whether this player can take part now and still has rewards to gain; for the maps, whether any is open to
	// him.
	static bool IsInBuildingActivityTime() { return HasRewards(eAT_Build); }
	static bool IsChestActivityTime() { return HasRewards(eAT_Chest); }
	static bool IsMapActivityTime();

	// Returns the player's progress in an activity. The record is created while the activity runs, and kept for some
	// days after. Null when there is none.
	ActivityRecord *GetActivityRecord(int typeId);
	bool IsActivityFinish(int typeId); // every reward is taken
	int GetActivityAwardNum(int typeId);
	int GetActivityVipAwardNum(int typeId);
	void SetActivityVipValid(int typeId);
	bool IsActivityVipValid(int typeId);
	void RemvoeActivityRecord(int typeId);
	// Offers the rewards that the player has earned in an ended activity and not taken. Does nothing while the activity
	// runs. The rewards would otherwise be offered at the next start.
	void OfferLeftRewards(int typeId);

	// Take over the running and the announced activities from the server's account.
	void InitActivityState(const std::vector<RecordRef<GSProto::stActivityItem>> &lstActivity);
	void InitScheduleActivityState(const std::vector<RecordRef<GSProto::stActivityItem>> &lstScheduleActivity);
	// Loads the progress that was saved with the home board.
	void InitActivityRecords(const std::vector<RecordRef<GSProto::stActivityRecord>> &records);
	// Returns the request that saves the progress. The board sends it.
	GSProto::CSMessage SaveActivityRecordsImplement() const;

protected:
	void OnCreated() override;
	void OnStart() override;

private:
	static bool HasRewards(int typeId);
	void TellStates() const;
	void HandleActivityRecord(const ActivityRecord &record);
	void SaveActivityRecords();
	void HandleActivityExpOutput(int type);
	void HandleActivityReceive(const EventArgs_ActivityReceive &received);

	std::map<int, ActivityState> m_Activities;
	std::map<int, ActivityState> m_ScheduleActivities;
	std::map<int, ActivityRecord> m_ActivityRecords;

	DESCRIBED(ActivityManager, Component)
};
