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

// When an activity ends, by the server's clock.
struct ActivityState {
	int m_ActivityType = 0;
	std::int64_t m_EndTime = 0; // 0 while the server does not list it; in the past once it has ended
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

// Which activities run, and how far the player has come in each. The server tells the first with every account; the
// second is saved with the home board, and outlives the activity by some days, so that nobody loses a reward.
class ActivityManager : public QVMonoSignleton<ActivityManager> {
public:
	static constexpr int s_MaxTimeAfterActivityEnd = 255600; // seconds

	bool IsActivityActive(int typeId) const;
	// Whether it runs, and this player has come far enough to take part.
	static bool IsOpenToPlayer(int typeId);
	int GetActivityLeftTime(int typeId) const;
	// Null when there is no such activity.
	const ActivityState *GetActivityState(int typeId) const;
	// The activities that are announced.
	std::vector<ActivityState> ScheduleActivityList() const;
	int GetScheduleLeftTime(int typeId) const; // seconds until an announced one begins; 0 for all others
	// The activity with a board of its own that runs now, or -1.
	static int GetCurrentMapActivityID();
	// Whether this player takes part now and has rewards to gain; for the maps, whether any of them is open.
	static bool IsInBuildingActivityTime() { return HasRewards(eAT_Build); }
	static bool IsChestActivityTime() { return HasRewards(eAT_Chest); }
	static bool IsMapActivityTime();

	// The record. It is created while the activity runs, and outlives it; null when there is none.
	ActivityRecord *GetActivityRecord(int typeId);
	bool IsActivityFinish(int typeId); // every reward is taken
	int GetActivityAwardNum(int typeId);
	int GetActivityVipAwardNum(int typeId);
	void SetActivityVipValid(int typeId);
	bool IsActivityVipValid(int typeId);
	void RemvoeActivityRecord(int typeId);
	// Offers the rewards of an ended activity that the player has earned and not taken, without waiting for the next
	// start. Nothing happens while the activity runs.
	void OfferLeftRewards(int typeId);

	// What the server tells of the activities.
	void InitActivityState(const std::vector<RecordRef<GSProto::stActivityItem>> &lstActivity);
	void InitScheduleActivityState(const std::vector<RecordRef<GSProto::stActivityItem>> &lstScheduleActivity);
	// The records that were saved with the home board, and the request that saves them, which the board sends.
	void InitActivityRecords(const std::vector<RecordRef<GSProto::stActivityRecord>> &records);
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
