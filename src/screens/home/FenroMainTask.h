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
// far they are. The strip shows the tasks that are not done, notices when one is done, and asks for its reward. New
// tasks come with new elements, with levels, and after other tasks.
class FenroMainTask : public QVMonoSignleton<FenroMainTask> {
public:
	// Asks the server for all of the player's tasks.
	void SetDisplay();
	// Requests the rewards of tasks that are done; the answers open the windows that celebrate them. Returns true when
	// there were any.
	bool TaskFinishCheck();

	// How far the player is with a task. Used by the tutorials.
	int GetTaskProgress(int iAchievementID) const; // -1: the player does not have the task
	bool isGetTask(int iAchievementID) const;      // the player has it, and it is not done
	bool isCompleteTask(int iAchievementID) const; // it is done, and its reward has been taken
	static int UnfinishedTaskCount();

	// Called by the windows that announce tasks and celebrate them.
	void ReShowTask();
	void SetTaskOrder(const std::vector<int> &first);
	static void FinishTaskAnimation(const GSProto::AchievementItem &task);
	Vec3 GetTaskMainItemPos(int index) const; // the place of a shown task's picture
	// Announces the tasks that came with the first worker. The player has them already.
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
	void HandleLevelEvent();
	void HandleFinishEvent(int task);

	void TakeAll(const TaskList &tasks);
	void AskForMissingTasks() const;
	void TakeProgress(const TaskList &tasks);
	void AskForTasksOfLevels();
	void TellOfBoundAccount() const;
	void ShowTasks(bool isMadeAnew);
	void HandleSetCell(QVBaseCellScript &cell);
	void EndFinishTaskAnimation();

	// Filled in by the template.
	Ref<QVGridScript> mGrid;
	Ref<FenroTaskItemScript> mFinishTaskItem; // stands in for the first cell while it is celebrated
	Ref<ParticleSystem> mParticleSystemFinish;
	std::vector<Ref<Object>> mArrowObjs; // shown when there are more tasks than fit

	TaskList mAchievementList;       // all tasks, including finished ones
	TaskList mActiveAchievementList; // the tasks that are shown, in their order
	int mToldLevel = 0;              // the last level whose tasks have been announced or asked for

	DESCRIBED(FenroMainTask, Component)
};
