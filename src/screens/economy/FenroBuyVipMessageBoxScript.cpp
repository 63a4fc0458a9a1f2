#include "screens/economy/FenroBuyVipMessageBoxScript.h"

#include "config/AwardList.h"
#include "config/StepList.h"
#include "config/WelfareFactory.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroBuyVipMessageBoxScript, Open, mItem, mGrid, mPanel)

void FenroBuyVipMessageBoxScript::Open(int activityID)
{
	const auto &activity = WelfareFactory::GetInstance().GetActivityTimeItem(activityID);
	if (!activity)
		return;
	if (const Ref<FenroBuyVipMessageBoxScript> window = OpenOffer<FenroBuyVipMessageBoxScript>(activity->mBuyVIPCost))
		window->ShowRewards(activity->mVIPActivityReward);
}

void FenroBuyVipMessageBoxScript::ShowRewards(const std::string &steps)
{
	for (int i = mGrid->GetObject().ChildCount() - 1; i >= 0; i--)
		DestroyNow(mGrid->GetObject().Child(i));
	for (const Step &step : ReadStepList(steps)) {
		const std::vector<Award> awards = ReadAwardList(step.awards);
		if (awards.empty())
			continue;
		const Ref<Object> cell = AddChild(mGrid->GetObject(), *mItem);
		cell->SetActive(true);
		cell->GetBelow<UITextureInfo>()->SetDisplay(awards[0].id);
		cell->GetBelow<Label>()->SetText("x" + ToText(awards[0].value));
	}
	mGrid->LayOut();
	mPanel->Get<ScrollView>()->ResetPosition();
}
