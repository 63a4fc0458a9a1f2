#include "elements/BlockProgress.h"

#include "core/AssetBundleMgr.h"
#include "core/GameTool.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"
#include "screens/home/FenroStaytunedScript.h"
#include "tilemap/OrientedBlock.h"

DESCRIBE(BlockProgress, mClockObj, mCountTimeText, mBarObj, mSliderCur, mTipUI, mTitleText, mTimeText, mButtonText,
	mEnergyObj, OnBtnClick)

namespace {
constexpr float FreeTime = 30;
constexpr float Height = 0.5f;
constexpr float BarWidth = 0.79f;

std::string TimeText(float seconds)
{
	return seconds < 3600 ? GameTool::GetMMSSTimeBySecond(seconds) : GameTool::GetFreeChestDscTimeBySecond(seconds);
}
}

Ref<BlockProgress> BlockProgress::AddTo(Object &block)
{
	Object &object = *AddChild(block, AssetBundleMgr::GetAssetObject(BundleKind::Ui, "BlockProsess").Template());
	const Ref<OrientedBlock> area = block.Get<OrientedBlock>();
	object.SetLocalPosition({(1 - area->m_blockSizeX) * 0.5f, Height, (1 - area->m_blockSizeY) * 0.5f});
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
	mSliderCur->size.x = all > 0 ? BarWidth * (1 - left / all) : 0;
	if (isNewSecond)
		mCountTimeText->text = TimeText(left);
}

void BlockProgress::OnBlockClick()
{
	if (!mClockObj->IsActive())
		return;
	if (mTime <= FreeTime)
		onSpeedUp();
	else
		FenroStaytunedScript::OpenInsteadOf("speeding up what takes its time");
}

void BlockProgress::ShowAction(const Action &action)
{
	mTitleText->text = action.title;
	mTimeText->text = action.seconds > 2 ? TimeText(action.seconds) : "";
	mButtonText->text = action.button;
	mEnergyObj->SetActive(action.energy > 0);
	mEnergyObj->GetBelow<WorldText>()->text = ToText(action.energy);
	mBtnEvent = action.start;
	mTipUI->SetActive(true);
}

void BlockProgress::HideAction()
{
	mTipUI->SetActive(false);
}

void BlockProgress::OnBtnClick()
{
	const Handler<> start = mBtnEvent;
	start();
}
