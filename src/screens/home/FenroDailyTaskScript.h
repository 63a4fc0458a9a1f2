#pragma once

#include "model/DailyTaskState.h"
#include "records/gs_progress.h"
#include "windows/FenroUI.h"

#include <string>
#include <vector>

class Label;
class QVBaseCellScript;
class QVGridScript;
struct EventArgs_DayTaskReq;
struct EventArgs_PlayerDailyTaskQueue;

// The tasks of today, and above them a present for each of seven days: whoever does all tasks of a day may take it.
class FenroDailyTaskScript : public FenroUI {
public:
	static void Open();

	// The presents, as the player's profile keeps them.
	static DailyTaskState GetDailyTaskState();
	static void SetDailyTaskState(const DailyTaskState &state);

	using Tasks = std::vector<RecordRef<GSProto::DayTaskData>>;
	// Only the tasks of the board: the server's list also has those of the lobby.
	static Tasks OfTheBoard(Tasks tasks);
	// What can be taken stands first, what is taken last.
	static Tasks InOrder(Tasks tasks);
	static int CountDone(const Tasks &tasks);

protected:
	void OnCreated() override;

private:
	void CountDown(int left);
	void Ask();
	void ShowDays(const DailyTaskState &state);
	void SetCell(QVBaseCellScript &cell);
	void HandleTasksEvent(const EventArgs_PlayerDailyTaskQueue &news);
	void HandleTaskRewardEvent(const EventArgs_DayTaskReq &taken);
	void OnDayRewardClick();

	// Filled in by the template.
	Ref<Label> mTime;
	Ref<QVGridScript> mDayTaskGrid;
	std::vector<Ref<Object>> mDailyRewardItems;

	Tasks mDayTaskList;
	std::string mProgress; // of today
	bool isAllDone = false;

	DESCRIBED(FenroDailyTaskScript, FenroUI)
};
