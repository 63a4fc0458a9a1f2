#pragma once

#include "records/gs_progress.h"
#include "windows/UIWindowSgl.h"

#include <vector>

class QVBaseCellScript;
class QVGridScript;
class Sprite;
class UIDayTaskItemScript;
struct EventArgs_DayTaskReq;
struct EventArgs_PlayerDailyTaskQueue;

enum TaskType { TaskType_Task, TaskType_Activity };

// The tasks of the day as the battles show them: everyday tasks on one page, tasks of activities on another.
class VornDayTaskScript : public Component {
public:
	void Open(TaskType type);
	void Hide();
	void OnCloseClick();

	void OnTaskTabClick() { Open(TaskType_Task); }
	void OnActivityTabClick() { Open(TaskType_Activity); }

protected:
	void OnCreated() override;

private:
	using Tasks = std::vector<RecordRef<GSProto::DayTaskData>>;

	void DataReq();
	void ShowList(TaskType type);
	void SetCell(QVBaseCellScript &cell, const Tasks &tasks);
	void HandleSetCell(QVBaseCellScript &cell) { SetCell(cell, mDayTaskList); }
	void HandleActivitySetCell(QVBaseCellScript &cell) { SetCell(cell, mActivityTaskList); }
	void HandlePlayerRefreshDailyTaskEvent(const EventArgs_PlayerDailyTaskQueue &news);
	void HandleDataReqEvent(const EventArgs_DayTaskReq &taken);

	// Filled in by the template.
	Ref<QVGridScript> mDayTaskGrid, mActivityGrid;
	std::vector<Ref<Sprite>> mTabs; // by TaskType
	Ref<Object> mGuideArrowObj;
	Ref<Object> mBoxObj; // the activity points of today, above the tasks of every day
	Ref<UIDayTaskItemScript> mBoxItem;

	// The tasks as they are shown.
	Tasks mDayTaskList, mActivityTaskList;
	// The tasks as the server sent them last.
	Tasks mDayTaskTotelList, mActivityTaskTotelList;
	TaskType mType = TaskType_Activity;

	DESCRIBED(VornDayTaskScript, Component)
};

class VornDayTaskSgl : public UIWindowSgl<VornDayTaskSgl, VornDayTaskScript> {
public:
	static void Open();

	DESCRIBED(VornDayTaskSgl, WindowOpener)
};
