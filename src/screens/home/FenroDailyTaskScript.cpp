#include "screens/home/FenroDailyTaskScript.h"

#include "config/AwardList.h"
#include "config/CommonTexts.h"
#include "config/DailyTaskFactory.h"
#include "config/ItemFactory.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "core/GlobalEventManager.h"
#include "core/ServerClock.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/Ledger.h"
#include "model/OpenFunctions.h"
#include "model/OwnPlayer.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "model/ServerEvents.h"
#include "screens/home/UIDayTaskItemScript.h"
#include "ui/Countdown.h"
#include "ui/QVGridScript.h"
#include "ui/UITextureInfo.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(FenroDailyTaskScript, Open, mTime, mDayTaskGrid, mDailyRewardItems, OnDayRewardClick)

namespace {
constexpr int KindOfToday = 3; // a value of DayTaskItem::mType
constexpr int ServerGroup = 2; // a value of DayTaskData::iType: such a task leaves the list once its reward is taken

// Numbers of texts.
constexpr int Today = 539, DoAllFirst = 1104;

int Rank(const RecordRef<GSProto::DayTaskData> &task)
{
	return task->iGetRewardStatus == CanBeTaken ? 0 : task->iGetRewardStatus == Taken ? 2 : 1;
}
}

void FenroDailyTaskScript::Open()
{
	const Ref<FenroDailyTaskScript> window = UIRootCacheManager::GetFunc<FenroDailyTaskScript>();
	if (!window)
		return;
	window->CancelAllCalls();
	Countdown::Of(*window->mTime).RunToMidnight(Bind<&FenroDailyTaskScript::CountDown>(window.Get()));
	window->ShowDays(GetDailyTaskState()); // the tasks come with the answer
	window->Ask();
}

DailyTaskState FenroDailyTaskScript::GetDailyTaskState()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	return profile ? DailyTaskState::In(profile->mGuideStep) : DailyTaskState();
}

void FenroDailyTaskScript::SetDailyTaskState(const DailyTaskState &state)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return;
	const int bits = state.Into(profile->mGuideStep);
	if (bits != std::exchange(profile->mGuideStep, bits))
		OpenFunctions::SendUpdateGuide(bits);
}

FenroDailyTaskScript::Tasks FenroDailyTaskScript::OfTheBoard(Tasks tasks)
{
	std::erase_if(tasks, [](const auto &task) {
		const auto &row = DailyTaskFactory::GetInstance().GetDayTaskItem(task->iTaskID);
		return !row || row->mType != KindOfToday;
	});
	return tasks;
}

FenroDailyTaskScript::Tasks FenroDailyTaskScript::InOrder(Tasks tasks)
{
	std::erase_if(
		tasks, [](const auto &task) { return task->iType == ServerGroup && task->iGetRewardStatus == Taken; });
	std::ranges::stable_sort(tasks, {}, Rank);
	return tasks;
}

int FenroDailyTaskScript::CountDone(const Tasks &tasks)
{
	return std::ranges::count_if(tasks, [](const auto &task) { return task->iGetRewardStatus != UnderWay; });
}

void FenroDailyTaskScript::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_PLAYERINFO_REFRESHDAILYTASK, Bind<&FenroDailyTaskScript::HandleTasksEvent>(this));
	events.SubscribeEvent(EVENT_DAYTASK_REQ, Bind<&FenroDailyTaskScript::HandleTaskRewardEvent>(this));
	mDayTaskGrid->onSetCell.Set(Bind<&FenroDailyTaskScript::SetCell>(this));
	mDayTaskGrid->FadeInOnce();
}

void FenroDailyTaskScript::CountDown(int left)
{
	mTime->SetText(timeTexts::HHMMSS(left));
	if (left == 0)
		Ask();
}

void FenroDailyTaskScript::Ask()
{
	if (OwnProfile())
		PlayerSystem::SendTaskRequest();
}

void FenroDailyTaskScript::HandleTasksEvent(const EventArgs_PlayerDailyTaskQueue &news)
{
	if (!news.data || news.data->iResult != 0)
		return;
	Tasks tasks = OfTheBoard(news.data->stTaskDataList);
	isAllDone = std::ranges::all_of(tasks, [](const auto &task) { return task->iGetRewardStatus == Taken; });
	mDayTaskList = InOrder(std::move(tasks));
	mDayTaskGrid->SetCount(mDayTaskList.size(), mDayTaskGrid->Cells().empty()); // an open list keeps its place
	const DailyTaskState state = GetDailyTaskState().With(isAllDone);
	ShowDays(state);
	SetDailyTaskState(state);
}

void FenroDailyTaskScript::SetCell(QVBaseCellScript &cell)
{
	cell.GetObject().Get<UIDayTaskItemScript>()->SetDisPlay(mDayTaskList[cell.Index()]);
}

void FenroDailyTaskScript::ShowDays(const DailyTaskState &state)
{
	const auto &presents = DailyTaskFactory::GetInstance().GetVitalityRewardIDList();
	for (int day = 0; day < int(mDailyRewardItems.size()); day++) {
		Object &item = *mDailyRewardItems[day];
		const bool isToday = day == state.iDay, isTaken = day < state.iDay || (isToday && state.isGet);
		if (day < int(presents.size()))
			if (const std::vector<Award> awards = ReadAwardList(presents[day]->mAward); !awards.empty())
				if (const auto &thing = ItemFactory::GetInstance().GetItem(awards[0].id, awards[0].type, 0))
					item.Find("Texture")->Get<UITextureInfo>()->SetDisplay(thing->mUIArtID);
		item.Find("Label")->Get<Label>()->SetText(
			isToday ? TextOf(Today) : Format(TextOf(CommonText::DayNumber), day + 1));
		item.Find("SpriteBg")->Get<Sprite>()->SetSprite(isToday ? "card_gift" : "panel_white");
		item.Find("yuanhuan")->SetActive(isToday && state.isRed);
		item.Find("Rewarded")->SetActive(isTaken);
		item.Find("Touch")->SetActive(isToday && !isTaken);
	}
}

void FenroDailyTaskScript::OnDayRewardClick()
{
	if (!isAllDone)
		return SampleTipsSgl::Open(TextOf(DoAllFirst));
	DailyTaskState state = GetDailyTaskState();
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const auto &present = DailyTaskFactory::GetInstance().GetVitalityRewardItem(state.iDay + 1);
	if (!present || !profile || state.isGet)
		return;
	state.isGet = true;
	state.isRed = false;
	OpenFunctions::TakePresent(
		state.Into(profile->mGuideStep), {.gift = ItemFactory::GetInstance().CSVStringToAwardUnitList(present->mAward),
											 .once = "present of the day",
											 .from = mDailyRewardItems[state.iDay]->Position()});
	Ask(); // the home screen needs the new list, too
	CloseUI();
}

void FenroDailyTaskScript::HandleTaskRewardEvent(const EventArgs_DayTaskReq &taken)
{
	UIDayTaskItemScript::HandleReward(*mDayTaskGrid, taken);
	CallLater<&FenroDailyTaskScript::Ask>(0.3f);
}
