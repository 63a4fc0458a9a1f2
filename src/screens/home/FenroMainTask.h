#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "records/gs_shared.h"

#include <vector>

class FenroTaskItemScript;
class ParticleSystem;
class QVBaseCellScript;
class QVGridScript;
struct EventArgs_AchievementeReceive;
struct EventArgs_PlayerAchievemnetQueue;
namespace GSProto {
struct stAchieveCreate;
}

// The strip of main tasks on the home screen: what the player is to do next. The server opens the tasks and counts how
// far they are. The strip shows those that are not done, notices when one is, and asks for its reward; new ones come
// from elements that are found, from levels, and from tasks that are done.
class FenroMainTask : public QVMonoSignleton<FenroMainTask> {
public:
	// Asks the server for all of the player's tasks.
	void SetDisplay();
	// Celebrates those that are done and have not been paid. True when there were any.
	bool TaskFinishCheck();

	// Where the player is with a task. The tutorials ask for it.
	int GetTaskProgress(int iAchievementID) const; // -1: he does not have it
	bool isGetTask(int iAchievementID) const;      // he has it, and it is not done
	bool isCompleteTask(int iAchievementID) const; // it is done and paid
	static int UnfinishedTaskCount();

	// For the windows that announce tasks and celebrate them.
	void ReShowTask();
	void SetTaskOrder(const std::vector<int> &first);
	static void FinishTaskAnimation(const GSProto::AchievementItem &task);
	Vec3 GetTaskMainItemPos(int index) const; // the picture of one that is shown
	// The first worker's tasks are there already; now they are announced.
	void OpenWorkerTask();

protected:
	void OnCreated() override;

private:
	using TaskList = std::vector<RecordRef<GSProto::AchievementItem>>;

	void HandleSignInEvent() { SetDisplay(); }
	void HandleRefreshEvent(const EventArgs_PlayerAchievemnetQueue &news);
	void HandleCreateEvent(const std::vector<RecordRef<GSProto::stAchieveCreate>> &list);
	void HandleRewardEvent(const EventArgs_AchievementeReceive &answer);
	void HandleNewElementEvent(int element);
	void HandleClickEvent(const Ref<Object> &block);
	void HandleLevelEvent();
	void HandleFinishEvent(int task);

	void TakeAll(const TaskList &tasks);
	void AskForMissingTasks() const;
	void TakeProgress(const TaskList &tasks);
	void AskForTasksOfLevels();
	void TellOfBoundAccount() const;
	bool IsAllDone() const;
	void ShowTasks(bool isMadeAnew);
	void HandleSetCell(QVBaseCellScript &cell);
	void EndFinishTaskAnimation();

	// Filled in by the template.
	Ref<QVGridScript> mGrid;
	Ref<FenroTaskItemScript> mFinishTaskItem; // stands in for the first cell while it is celebrated
	Ref<ParticleSystem> mParticleSystemFinish;
	std::vector<Ref<Object>> mArrowObjs; // there are more than fit

	TaskList mAchievementList;       // all, also those that are done
	TaskList mActiveAchievementList; // those that are shown, in their order
	int mToldLevel = 0;              // the last one whose tasks have been told

	DESCRIBED(FenroMainTask, Component)
};
