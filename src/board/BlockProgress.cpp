#include "board/BlockProgress.h"

#include "board/BlockPanel.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "core/Effects.h"
#include "engine/World.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "platform/AdManager.h"
#include "tilemap/OrientedBlock.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(BlockProgress, mClockObj, mCountTimeText, mFreeObj, mClockIcon, mBarObj, mSliderCur, mText, mBuildObj,
	mProgress, mPanel, AskForSpeedUp)

namespace {
constexpr float HiddenTime = 2; // the last seconds, in which the clock is hidden
constexpr float Height = 0.5f;
constexpr float EffectTime = 0.8f;
constexpr float BarWidth = 0.79f;

bool IsWorthAVideo(float seconds)
{
	return AdManager::GetInstance().IsWorthAVideo(seconds, OpenMap::IsMainGame());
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

BlockPanel &BlockProgress::Panel() const
{
	return *mPanel;
}

void BlockProgress::ShowTime(Kind kind)
{
	mHasClock = kind == Clock;
	mClockObj->SetActive(mHasClock);
	mBarObj->SetActive(kind == Bar);
}

void BlockProgress::SetDisplay(float left, float all)
{
	const bool isNewSecond = int(left) != int(mTime);
	mTime = left;
	ShowBar(all > 0 ? left / all : 0, "bar_red");
	if (!isNewSecond)
		return;
	mCountTimeText->text = BlockPanel::TimeText(left);
	mClockObj->SetActive(mHasClock && left > HiddenTime);
	mFreeObj->SetActive(left <= FreeTime);
	mClockIcon->GetObject().SetActive(left > FreeTime);
	mClockIcon->SetSprite(IsWorthAVideo(left) ? "icon_gift" : "icon_clock");
	if (mPanel->IsShown())
		mPanel->ShowTime(left);
}

// The width never becomes 0, as the sprite would then be as wide as its picture.
void BlockProgress::ShowBar(float share, std::string_view sprite)
{
	mSliderCur->SetSprite(sprite);
	mSliderCur->size.x = BarWidth * std::clamp(share, 0.001f, 1.0f);
}

void BlockProgress::Fill(float done, float needed)
{
	mBarObj->SetActive(true);
	ShowBar(needed > 0 ? done / needed : 1, "bar_green");
}

void BlockProgress::ShowBuilding(float done, float needed)
{
	GetObject().SetLocalPosition({0, 0.0005f, 0});
	Fill(done, needed);
}

void BlockProgress::ShowShop(float done, float needed)
{
	Fill(done, needed);
}

void BlockProgress::ShowSleep(float done, float needed, int sleepers)
{
	constexpr int AsleepText = 767;
	Fill(done, needed);
	mText->text = TextOf(AsleepText) + "(" + std::to_string(sleepers) + ")";
}

void BlockProgress::ShowHealth(int health, int needed)
{
	Fill(health, needed);
	mText->text = std::to_string(std::min(health, needed)) + "/" + std::to_string(needed);
}

void BlockProgress::ShowCollecting(float done, float needed)
{
	Fill(done, needed);
	if (!std::exchange(mIsCollecting, true))
		CallEvery<&BlockProgress::PlayCollectEffect>(0, EffectTime);
}

void BlockProgress::PlayCollectEffect()
{
	Effects::PlayParticle("effect_caiji", GetObject(), GetObject().Position(), 1);
}

void BlockProgress::ShowWork(bool isFree, WorkSteps steps)
{
	mBuildObj->SetActive(isFree);
	mProgress->SetActive(!isFree && steps.current > 0);
	steps.ShowOn(*mProgress);
}

void BlockProgress::AskForSpeedUp()
{
	if (mTime <= FreeTime)
		return onSpeedUp();
	OpenWindow(enFuncName_FenroSpeedUpMessageBox,
		{bool(onCancel), IsWorthAVideo(mTime), mTime, Bind<&BlockProgress::HandleSpeedUpCallback>(this)});
}

void BlockProgress::ShowLevel(int element)
{
	const bool isHabitat = ElementFactory::GetInstance().isHabitat(element);
	OpenWindow(isHabitat ? enFuncName_FenroHabitat : enFuncName_FenroLandscapeLevel,
		{element, int(mTime), Bind<&BlockProgress::HandleSpeedUpCallback>(this)});
}

void BlockProgress::HandleSpeedUpCallback(enClickType type)
{
	switch (type) {
	case enClickType::enType_Reduce: // the window stays open, and shows the new time
		return onReduceTime(AdManager::SpeedAdTime);
	case enClickType::enType_CANCEL:
		onCancel();
		break;
	case enClickType::enType_YES:
		onSpeedUp(); // at once: the player has paid, and the game could end before a later call
		break;
	case enClickType::enType_NO:
		break;
	}
	UIRootCacheManager::Close(enFuncName_FenroSpeedUpMessageBox);
}
