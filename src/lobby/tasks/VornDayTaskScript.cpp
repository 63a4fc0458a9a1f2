#include "lobby/tasks/VornDayTaskScript.h"

#include "config/DailyTaskFactory.h"
#include "core/GlobalEventManager.h"
#include "engine/ui/Sprite.h"
#include "lobby/Lobby.h"
#include "model/OwnPlayer.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "model/ServerEvents.h"
#include "screens/home/FenroDailyTaskScript.h"
#include "screens/home/UIDayTaskItemScript.h"
#include "ui/QVGridScript.h"

DESCRIBE(VornDayTaskScript, mDayTaskGrid, mActivityGrid, mTabs, mGuideArrowObj, mBoxObj, mBoxItem, OnCloseClick,
	OnTaskTabClick, OnActivityTabClick)
DESCRIBE(VornDayTaskSgl)

namespace {
// Values of DayTaskItem::mType. Tasks of other types are not shown here.
constexpr int OfEveryDay = 0, OfActivities = 3;

const LobbyDoor dayTaskDoor(61730, &VornDayTaskSgl::Open);
}

void VornDayTaskSgl::Open()
{
	if (const Ref<VornDayTaskScript> window = UIWindowSgl::Open())
		window->Open(TaskType_Task);
}

void VornDayTaskScript::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(
		EVENT_PLAYERINFO_REFRESHDAILYTASK, Bind<&VornDayTaskScript::HandlePlayerRefreshDailyTaskEvent>(this));
	events.SubscribeEvent(EVENT_DAYTASK_REQ, Bind<&VornDayTaskScript::HandleDataReqEvent>(this));
	mDayTaskGrid->onSetCell.Set(Bind<&VornDayTaskScript::HandleSetCell>(this));
	mActivityGrid->onSetCell.Set(Bind<&VornDayTaskScript::HandleActivitySetCell>(this));
	mDayTaskGrid->FadeInOnce();
	mActivityGrid->FadeInOnce();
}

void VornDayTaskScript::Open(TaskType type)
{
	mType = type;
	const bool isEveryDay = type == TaskType_Task;
	mDayTaskGrid->GetObject().SetActive(isEveryDay);
	mBoxObj->SetActive(isEveryDay);
	mActivityGrid->GetObject().SetActive(!isEveryDay);
	for (int i = 0; i < int(mTabs.size()); i++)
		mTabs[i]->SetSprite(i == type ? "tab_market_on" : "tab_market");
	if ((isEveryDay ? mDayTaskTotelList : mActivityTaskTotelList).empty())
		DataReq();
	else if ((isEveryDay ? mDayTaskList : mActivityTaskList).empty())
		ShowList(type);
}

void VornDayTaskScript::Hide()
{
	if (mType == TaskType_Activity)
		return mActivityGrid->GetObject().SetActive(false);
	mDayTaskGrid->GetObject().SetActive(false);
	mBoxObj->SetActive(false);
}

void VornDayTaskScript::OnCloseClick()
{
	VornDayTaskSgl::PopHidden();
}

void VornDayTaskScript::DataReq()
{
	if (OwnProfile())
		PlayerSystem::SendTaskRequest();
}

void VornDayTaskScript::ShowList(TaskType type)
{
	const bool isEveryDay = type == TaskType_Task;
	Tasks &shown = isEveryDay ? mDayTaskList : mActivityTaskList;
	shown = FenroDailyTaskScript::InOrder(isEveryDay ? mDayTaskTotelList : mActivityTaskTotelList);
	(isEveryDay ? mDayTaskGrid : mActivityGrid)->SetCount(int(shown.size()));
}

void VornDayTaskScript::SetCell(QVBaseCellScript &cell, const Tasks &tasks)
{
	if (const Ref<UIDayTaskItemScript> item = cell.GetObject().Get<UIDayTaskItemScript>())
		item->SetDisPlay(tasks.at(cell.Index()));
}

void VornDayTaskScript::HandlePlayerRefreshDailyTaskEvent(const EventArgs_PlayerDailyTaskQueue &news)
{
	for (Tasks *tasks : {&mDayTaskList, &mActivityTaskList, &mDayTaskTotelList, &mActivityTaskTotelList})
		tasks->clear();
	if (!news.data)
		return;
	for (const auto &task : news.data->stTaskDataList) {
		const auto &row = DailyTaskFactory::GetInstance().GetDayTaskItem(task->iTaskID);
		if (row && row->mType == OfEveryDay)
			mDayTaskTotelList.push_back(task);
		if (row && row->mType == OfActivities)
			mActivityTaskTotelList.push_back(task);
	}
	mBoxItem->SetDisPlay({});
	if (mDayTaskGrid->GetObject().IsActive() || mActivityGrid->GetObject().IsActive())
		ShowList(mType);
}

void VornDayTaskScript::HandleDataReqEvent(const EventArgs_DayTaskReq &taken)
{
	UIDayTaskItemScript::HandleReward(mType == TaskType_Task ? *mDayTaskGrid : *mActivityGrid, taken);
	CallLater<&VornDayTaskScript::DataReq>(0.3f);
}
