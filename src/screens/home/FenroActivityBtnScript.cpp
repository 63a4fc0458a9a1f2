#include "screens/home/FenroActivityBtnScript.h"

#include "config/QVAudioSgl.h"
#include "config/TimeTexts.h"
#include "config/WelfareFactory.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "login/LoginManager.h"
#include "model/ActivityManager.h"
#include "model/ActivityTrack.h"
#include "screens/home/FenroActivityScript.h"
#include "ui/Pulse.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(FenroActivityBtnScript, mType, mIcon, mLabelTime, mProgress, mLabelProgress, mMarks, mMark, mMarksBg,
	mScheduleTip, mTip, mTipLight, OnActivityClick)

namespace {
void TellState(int type, bool isOpen)
{
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_ACTIVITY_STATE, EventArgs_ActivityState{.activity = type, .isOpen = isOpen});
}
}

void FenroActivityBtnScript::CheckAndUpdateTime()
{
	const ActivityManager &activities = ActivityManager::GetInstance();
	const int left = activities.GetActivityLeftTime(mType), until = activities.GetScheduleLeftTime(mType);
	const bool wasShown = GetObject().IsActive(), isRunning = left > 0;
	if (!isRunning && until <= 0) {
		if (!wasShown)
			return;
		GetObject().SetActive(false);
		// The announced time has come, but the server has not said yet that the activity runs.
		if (mState == enActivityState_Schedule)
			LoginManager::GetInstance().SendQueryAssetsRequest(1);
		else
			End();
		return;
	}
	mLabelTime->SetText(timeTexts::HHMMSS(isRunning ? left : until));
	if (!wasShown || (isRunning && mState == enActivityState_Schedule))
		Begin(isRunning);
}

void FenroActivityBtnScript::Begin(bool isRunning)
{
	GetObject().SetActive(true);
	mState = isRunning ? enActivityState_Normal : enActivityState_Schedule;
	mIcon->SetSprite("ic_event_" + ToText(mType));
	mScheduleTip->SetActive(!isRunning);
	mProgress->GetObject().SetActive(isRunning);
	// An announced festival begins without experience. All festivals share one counter, so it is only cleared while
	// none runs.
	if (!isRunning && WelfareFactory::CheckIsMapActivity(mType) && ActivityManager::GetCurrentMapActivityID() < 0)
		BoardCounters::GetInstance().Set(eP_ActivityInstanceExp, 0);
	CreateProgressElement();
	SetActivityState(true);
	if (isRunning)
		TellState(mType, true);
}

void FenroActivityBtnScript::End()
{
	TellState(mType, false);
	ActivityManager::GetInstance().OfferLeftRewards(mType);
}

void FenroActivityBtnScript::ShowFestival(int type)
{
	mType = type;
	Begin(true);
}

void FenroActivityBtnScript::CreateProgressElement()
{
	for (const Ref<Object> &old : mMarks->Children())
		DestroyNow(old);
	const int steps = WelfareFactory::GetInstance().GetMaxProgress(mType);
	for (int step = 0; step < steps; step++)
		AddChild(*mMarks, mMark)->SetActive(true);
	Grid &row = *mMarks->Get<Grid>();
	row.LayOut();
	mMarksBg->SetWidth(steps * row.cell.x + 8);
}

void FenroActivityBtnScript::SetActivityState(bool isInit)
{
	const int exp = std::max(0, BoardCounters::GetInstance().Get(ExpCounterOf(mType)));
	iActivityValue = isInit ? exp : std::min(iActivityValue, exp);
	const StepProgress now = WelfareFactory::GetInstance().CurrentActivityTimeProgress(mType, iActivityValue);
	mProgress->SetValue(now.max > 0 ? float(now.value) / now.max : 0);
	mLabelProgress->SetText(ToText(now.value) + "/" + ToText(now.max));
	const std::vector<Ref<Object>> marks = mMarks->Children();
	for (int step = 0; step < int(marks.size()); step++)
		marks[step]->Get<Widget>()->SetAlpha(step < now.completed ? 1 : 0.5f);
	const bool hasReward = mState == enActivityState_Normal && FenroActivityScript::QueryFenroActivityRedState(mType);
	mTip->SetActive(hasReward);
	mTipLight->SetActive(hasReward);
}

void FenroActivityBtnScript::AddValue(int value)
{
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_ACTIVITY);
	iActivityValue += value;
	SetActivityState(false);
	Pulse(mIcon->GetObject());
}

Vec3 FenroActivityBtnScript::Target() const
{
	return mIcon->GetObject().Position();
}

void FenroActivityBtnScript::OnActivityClick()
{
	OpenWindow(mState == enActivityState_Schedule ? enFuncName_FenroScheduleTip : enFuncName_FenroActivity, {mType});
}
