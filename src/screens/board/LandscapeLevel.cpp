#include "screens/board/LandscapeLevel.h"

#include "config/CommonTexts.h"
#include "config/TextOf.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"

LandscapeLevel LandscapeLevel::Of(int blockId)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const StepProgress progress = elements.GetParkRewardsLevelExp(blockId);
	const auto &row = elements.ParkRewardsItem(elementId::KindOf(blockId));
	const std::vector<Step> steps = ReadStepList(row ? row->mParkReward : "");
	LandscapeLevel level{.level = progress.completed + 1, .points = TextOf(CommonText::HighestLevel), .share = 1};
	if (progress.completed < int(steps.size()))
		level.awards = steps[progress.completed].awards;
	if (progress.value < progress.max) {
		level.points = ToText(progress.value) + "/" + ToText(progress.max);
		level.share = float(progress.value) / progress.max;
	}
	return level;
}
