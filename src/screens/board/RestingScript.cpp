#include "screens/board/RestingScript.h"

#include "config/CommonTexts.h"
#include "config/TextOf.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "garden/rules/ElementId.h"
#include "screens/board/LandscapeLevel.h"
#include "ui/UITextureInfo.h"

DESCRIBE(RestingScript, mTextureInfo, mLabelLevel, mLabelProgress, mProgressValue)

void RestingScript::ShowGrowth(int blockId)
{
	const LandscapeLevel level = LandscapeLevel::Of(blockId);
	mTextureInfo->SetDisplay(elementId::KindOf(blockId));
	mLabelLevel->SetText(Format(TextOf(CommonText::LevelNumber), level.level));
	mLabelProgress->SetText(level.points);
	mProgressValue->SetValue(level.share);
}

void RestingScript::Answer(enClickType type)
{
	SpeedUpOffer::Answer(type);
	CloseUI();
}
