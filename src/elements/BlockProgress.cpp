#include "elements/BlockProgress.h"

#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "core/GameTool.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"
#include "platform/AdManager.h"
#include "tilemap/OrientedBlock.h"
#include "tutorial/GuideManager.h"
#include "ui/UIRootCacheManager.h"
#include "ui/enFuncName.h"

#include <algorithm>

DESCRIBE(BlockProgress, mClockObj, mCountTimeText, mFreeObj, mAdObj, mBarObj, mSliderCur, mBuildObj, mProgress, mTipUI,
	mTipBg, mTitleText, mTimeObj, mTimeText, mOldTimeText, mTipProgress, mButtonText, mEnergyObj, mHelperBtn,
	OnBtnClick, OnBtn2Click, AskForSpeedUp)

namespace {
constexpr float FreeTime = 30;
constexpr float HiddenTime = 2;   // then it is as good as over
constexpr float PaidDelay = 0.5f; // the box closes first
constexpr float Height = 0.5f;
constexpr float BarWidth = 0.79f;

// The panel stands on its button and grows upwards with its lines.
constexpr float ButtonTop = 0.72f;
constexpr float LineHeight = 0.34f;
constexpr float PanelMargin = 0.16f;

std::string TimeText(float seconds)
{
	return seconds < 3600 ? GameTool::GetMMSSTimeBySecond(seconds) : GameTool::GetFreeChestDscTimeBySecond(seconds);
}

bool IsWorthAVideo(float seconds)
{
	return AdManager::GetInstance().IsWorthAVideo(seconds, TileMapEditorManager::IsMainGame());
}

// A sprite without a size would take that of its picture.
void SetWidth(WorldSprite &slider, float share)
{
	slider.size.x = BarWidth * std::clamp(share, 0.001f, 1.0f);
}
}

Ref<BlockProgress> BlockProgress::AddTo(Object &block)
{
	Object &object = *AddChild(block, AssetBundleMgr::GetAssetObject(BundleKind::Ui, "BlockProsess").Template());
	const Ref<OrientedBlock> area = block.Get<OrientedBlock>(); // the clouds over sick land have none
	const int width = area ? area->m_blockSizeX : 1, height = area ? area->m_blockSizeY : 1;
	object.SetLocalPosition({(1 - width) * 0.5f, Height, (1 - height) * 0.5f});
	return object.Get<BlockProgress>();
}

void BlockProgress::ShowTime(Kind kind)
{
	mClockObj->SetActive(kind == Clock);
	mBarObj->SetActive(kind == Bar);
}

void BlockProgress::SetDisplay(float left, float all)
{
	const bool isNewSecond = int(left) != int(mTime);
	mTime = left;
	SetWidth(*mSliderCur, all > 0 ? 1 - left / all : 0);
	if (!isNewSecond)
		return;
	mCountTimeText->text = TimeText(left);
	mCountTimeText->GetObject().SetActive(left > HiddenTime);
	mFreeObj->SetActive(left > HiddenTime && left <= FreeTime);
	mAdObj->SetActive(IsWorthAVideo(left));
	if (mTipUI->IsActive())
		mTimeText->text = TimeText(left);
}

void BlockProgress::ShowWork(bool isFree, Steps steps)
{
	mBuildObj->SetActive(isFree);
	mProgress->SetActive(!isFree && steps.current > 0);
	ShowSteps(*mProgress, steps);
}

// Done, and under way in a lighter colour, with a line between the steps.
void BlockProgress::ShowSteps(Object &bar, Steps steps) const
{
	const int all = std::max(steps.all, 1), current = std::max(steps.current, 1);
	SetWidth(*bar.Find("slider")->Get<WorldSprite>(), float(current - 1) / all);
	SetWidth(*bar.Find("slider2")->Get<WorldSprite>(), float(current) / all);
	const Ref<Object> lines = bar.Find("LineRoot");
	for (const Ref<Object> &line : lines->Children())
		DestroyNow(line);
	for (int i = 1; i < all; i++) {
		const Ref<Object> line = AddChild(*lines, bar.Find("line"));
		line->SetLocalPosition({BarWidth * i / all, 0, 0});
		line->SetActive(true);
	}
}

void BlockProgress::ShowAction(const Action &action)
{
	mTitleText->text = action.title;
	mTimeObj->SetActive(action.seconds > HiddenTime);
	mTimeText->text = TimeText(action.seconds);
	mOldTimeText->text = action.usualSeconds > action.seconds ? TimeText(action.usualSeconds) : "";
	mTipProgress->SetActive(action.steps.current > 0);
	ShowSteps(*mTipProgress, action.steps);
	mButtonText->text = action.button;
	const Vec3 middle = mButtonText->GetObject().LocalPosition();
	mButtonText->GetObject().SetLocalPosition({action.energy > 0 ? -0.28f : 0, middle.y, middle.z});
	mEnergyObj->SetActive(action.energy > 0);
	mEnergyObj->GetBelow<WorldText>()->text = ToText(action.energy);
	mBtnEvent = action.start;
	mRedWorkerEvent = action.useHelper;
	mHelperBtn->SetActive(bool(mRedWorkerEvent));

	float top = ButtonTop;
	for (const Ref<Object> &line : {mTimeObj, mTipProgress, Ref<Object>(mTitleText->GetObject())}) {
		if (!line->IsActive())
			continue;
		line->SetLocalPosition({0, top + LineHeight / 2, line->LocalPosition().z});
		top += LineHeight;
	}
	mTipBg->size.y = top + PanelMargin;
	mTipUI->SetActive(true);
}

// The tutorials about work point at something else again.
void BlockProgress::HideAction()
{
	if (!ShowsAction())
		return;
	mTipUI->SetActive(false);
	GuideManager::GuideJumpStep(enGuide_GuideCleanUpPools, 2, true);
	GuideManager::GuideJumpStep(enGuide_GuideCleanUpPools2, 1, true);
	GuideManager::GuideJumpStep(enGuide_GuideMakeOrder, 2, true);
}

bool BlockProgress::ShowsAction() const
{
	return mTipUI->IsActive();
}

void BlockProgress::OnBtnClick()
{
	const Handler<> start = mBtnEvent;
	start();
}

void BlockProgress::OnBtn2Click()
{
	const Handler<> useHelper = mRedWorkerEvent;
	useHelper();
}

void BlockProgress::AskForSpeedUp()
{
	if (mTime <= FreeTime)
		return onSpeedUp();
	OpenWindow(enFuncName_FenroSpeedUpMessageBox,
		{bool(onCancel), IsWorthAVideo(mTime), mTime, Bind<&BlockProgress::HandleSpeedUpCallback>(this)});
}

void BlockProgress::HandleSpeedUpCallback(enClickType type)
{
	switch (type) {
	case enClickType::enType_Reduce: // the box stays, and tells what is left
		return onReduceTime(AdManager::SpeedAdTime);
	case enClickType::enType_CANCEL:
		onCancel();
		break;
	case enClickType::enType_YES:
		CancelCalls<&BlockProgress::ExecuteSpeedUp>();
		if (mTime > FreeTime)
			CallLater<&BlockProgress::ExecuteSpeedUp>(PaidDelay);
		else
			ExecuteSpeedUp();
		break;
	case enClickType::enType_NO:
		break;
	}
	UIRootCacheManager::Close(enFuncName_FenroSpeedUpMessageBox);
}
