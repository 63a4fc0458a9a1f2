#pragma once

#include "model/DailyTaskState.h"
#include "records/gs_progress.h"
#include "windows/FenroUI.h"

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

	// Read and write the state of the presents, which the player's profile keeps.
	static DailyTaskState GetDailyTaskState();
	static void SetDailyTaskState(const DailyTaskState &state);

	using Tasks = std::vector<RecordRef<GSProto::DayTaskData>>;
	// Returns only the tasks of the board: the server's list also has those of the lobby.
	static Tasks OfTheBoard(Tasks tasks);
	// Returns the tasks as the list shows them: first those whose reward can be taken, last those whose reward has been
	// taken.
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
	bool isAllDone = false;

	DESCRIBED(FenroDailyTaskScript, FenroUI)
};
