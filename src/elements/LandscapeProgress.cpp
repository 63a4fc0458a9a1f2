#include "elements/LandscapeProgress.h"

#include "board/OnScreens.h"
#include "config/CommonTexts.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "elements/DevourBlock.h"
#include "elements/JumpNumManager.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/WorldSprite.h"
#include "engine/WorldText.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"
#include "tilemap/OrientedBlock.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(LandscapeProgress, mTitleText, mSlider, OnLandscapeClick)

namespace {
constexpr const char *Plate = "LandscapeProgress";
constexpr const char *SmallPlate = "SmallLandscapeProgress"; // it reaches no neighbour's cell
}

void LandscapeProgress::AddTo(Object &block, int blockId)
{
	if (!ElementFactory::GetInstance().ParkRewardsItem(elementId::KindOf(blockId)))
		return;
	const Ref<OrientedBlock> area = block.Get<OrientedBlock>();
	const char *plate = area->m_blockSizeX > 1 ? Plate : SmallPlate;
	Object &object = *AddChild(block, AssetBundleMgr::GetAssetObject(BundleKind::Ui, plate).Template());
	object.SetLocalPosition({(1 - area->m_blockSizeX) * 0.5f, 0.4f, 1 - area->m_blockSizeY});
	object.Get<LandscapeProgress>()->SetLandscapeProgress(blockId);
}

void LandscapeProgress::OnCreated()
{
	mFullWidth = mSlider->size.x;
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_LANGUAGE_CONFIG_CHANGE, Bind<&LandscapeProgress::HandleLanguageEvent>(this));
}

bool LandscapeProgress::SetLandscapeProgress(int blockId)
{
	const StepProgress progress = ElementFactory::GetInstance().GetParkRewardsLevelExp(blockId);
	mElementID = blockId;
	mTitleText->text = Format(TextOf(CommonText::LevelNumber), progress.completed + 1);
	const float share = progress.max > 0 ? float(progress.value) / progress.max : 1;
	mSlider->size.x = mFullWidth * std::clamp(share, 0.001f, 1.0f); // 0 would mean the picture's width
	const int last = std::exchange(mCurrentLandscapeLevel, progress.completed + 1);
	return last > 0 && last != mCurrentLandscapeLevel;
}

// A habitat of the next level is another element, with a bar of its own.
void LandscapeProgress::BlockDevourEvent(const EventArgs_Block_Devour &args)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	JumpNumManager::GetInstance().PlayFenroHarvestTip(OnScreens(GetObject().Position()), args.addPoint, 0, 0, 1);
	const bool isNewLevel = SetLandscapeProgress(args.afterBlockId);
	if (!elements.isHabitat(args.afterBlockId)) {
		if (isNewLevel)
			OpenWindow(enFuncName_FenroLandscapeUpgrade, {args});
	} else if (elements.GetParkRewardsLevelExp(args.beforeBlockId).completed !=
			   elements.GetParkRewardsLevelExp(args.afterBlockId).completed) {
		OpenWindow(enFuncName_FenroHabitatUpgrade);
	}
}

void LandscapeProgress::OnLandscapeClick()
{
	const bool isHabitat = ElementFactory::GetInstance().isHabitat(mElementID);
	OpenWindow(isHabitat ? enFuncName_FenroHabitatHelp : enFuncName_FenroLandscapeHelp, {mElementID});
}
