#include "elements/BlockProgress.h"

#include "core/AssetBundleMgr.h"
#include "core/GameTool.h"
#include "engine/World.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"
#include "screens/home/FenroStaytunedScript.h"
#include "tilemap/OrientedBlock.h"

DESCRIBE(BlockProgress, mClockObj, mCountTimeText, mBarObj, mSliderCur)

namespace {
constexpr float FreeTime = 30;
constexpr float Hour = 3600;
constexpr float Height = 0.5f;
constexpr float BarWidth = 0.79f;
}

Ref<BlockProgress> BlockProgress::AddTo(Object &block, Kind kind)
{
	Ref<Object> object = AddChild(block, AssetBundleMgr::GetAssetObject(BundleKind::Ui, "BlockProsess").Template());
	Ref<BlockProgress> self = object ? object->Get<BlockProgress>() : nullptr;
	if (!self)
		return nullptr;
	const Ref<OrientedBlock> area = block.Get<OrientedBlock>();
	object->SetLocalPosition({(1 - area->m_blockSizeX) * 0.5f, Height, (1 - area->m_blockSizeY) * 0.5f});
	self->mClockObj->SetActive(kind == Clock);
	self->mBarObj->SetActive(kind == Bar);
	return self;
}

void BlockProgress::SetDisplay(float left, float all)
{
	const bool isNewSecond = int(left) != int(mTime);
	mTime = left;
	mSliderCur->size.x = all > 0 ? BarWidth * (1 - left / all) : 0;
	if (isNewSecond)
		mCountTimeText->text =
			left < Hour ? GameTool::GetMMSSTimeBySecond(left) : GameTool::GetFreeChestDscTimeBySecond(left);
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
