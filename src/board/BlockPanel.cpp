#include "board/BlockPanel.h"

#include "board/BoardMoment.h"
#include "config/TimeTexts.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"
#include "engine/ui/WidgetTouch.h"
#include "garden/OpenMap.h"
#include "ui/LocLabelScript.h"

#include <algorithm>

DESCRIBE(BlockPanel, mTipBg, mTitleText, mTimeObj, mTimeText, mOldTimeText, mTipProgress, mButtonText, mEnergyObj,
	mHelperBtn, OnBtnClick, OnBtn2Click)

namespace {
constexpr float ShortestTime = 2; // seconds; shorter times are not shown

// The button is at the bottom of the panel, which grows upwards with its lines.
constexpr float ButtonTop = 0.72f;
constexpr float LineHeight = 0.34f;
constexpr float Margin = 0.16f;
constexpr float SmallestWidth = 2.5f;
}

std::string BlockPanel::TimeText(float seconds)
{
	return seconds < 3600 ? timeTexts::MMSS(int(seconds)) : timeTexts::HHMMSS(int(seconds));
}

void BlockPanel::ShowTime(float seconds)
{
	mTimeText->text = TimeText(seconds);
}

void BlockPanel::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_MAP_EDIT_PICKUP_BLOCK, Bind<&BlockPanel::HandleTouch>(this));
}

void BlockPanel::Show(const Action &action)
{
	mTitleText->Say(action.title);
	mTimeObj->SetActive(action.seconds > ShortestTime);
	ShowTime(action.seconds);
	mOldTimeText->text = action.usualSeconds > action.seconds ? TimeText(action.usualSeconds) : "";
	mTipProgress->SetActive(action.steps.current > 0);
	action.steps.ShowOn(*mTipProgress);
	mButtonText->Say(action.button);
	const Vec3 middle = mButtonText->GetObject().LocalPosition();
	mButtonText->GetObject().SetLocalPosition({action.energy > 0 ? -0.4f : 0, middle.y, middle.z});
	mEnergyObj->SetActive(action.energy > 0);
	mEnergyObj->Get<WorldSprite>()->SetSprite(OpenMap::IsActivityMap() ? "ic_activity_energy" : "ic_energy");
	mEnergyObj->GetBelow<WorldText>()->text = ToText(action.energy);
	mBtnEvent = action.start;
	mRedWorkerEvent = action.useHelper;
	mHelperBtn->SetActive(bool(mRedWorkerEvent));
	StackLines();
	GetObject().SetActive(true);
	mHeldTasks.emplace();
}

void BlockPanel::StackLines()
{
	float top = ButtonTop;
	for (const Ref<Object> &line : {mTimeObj, mTipProgress, Ref<Object>(mTitleText->GetObject())}) {
		if (!line->IsActive())
			continue;
		line->SetLocalPosition({0, top + LineHeight / 2, line->LocalPosition().z});
		top += LineHeight;
	}
	const float title = mTitleText->GetObject().Get<Renderer>()->LocalArea().Width();
	mTipBg->size = {std::max(SmallestWidth, title + 2 * Margin), top + Margin};
}

void BlockPanel::Hide()
{
	if (!IsShown())
		return;
	GetObject().SetActive(false);
	mHeldTasks.reset();
	onBoardMoment.Raise(BoardMoment::PanelClosed);
}

// The panel stays open while the player moves other blocks.
void BlockPanel::HandleTouch()
{
	mHeldTasks.reset();
}

bool BlockPanel::IsShown() const
{
	return GetObject().IsActive();
}

void BlockPanel::OnBtnClick()
{
	WidgetTouch::AskAnew();
	const Handler<> start = mBtnEvent;
	start();
}

void BlockPanel::OnBtn2Click()
{
	WidgetTouch::AskAnew();
	const Handler<> useHelper = mRedWorkerEvent;
	useHelper();
}
