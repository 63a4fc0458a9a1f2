#include "ui/CostItem.h"

#include "engine/ui/Label.h"
#include "model/OwnPlayer.h"
#include "ui/UIMessageBoxSgl.h"

DESCRIBE(CostItem)

namespace {
int OwnedOf(const PlayInfoData &profile, int prop)
{
	switch (prop) {
	case GSProto::enPropId_Gold:
		return profile.mGold;
	case GSProto::enPropId_Diamond:
		return profile.mDiamond;
	case GSProto::enPropId_CostIron:
		return profile.mIron;
	case GSProto::enPropId_CostSource:
		return profile.mSource;
	default:
		return 0;
	}
}
}

void CostItem::SetDisplay(const GSProto::AwardUnit &cost)
{
	GameItemScript::SetDisplay(cost);
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return;
	mPropId = cost.iType == GSProto::enAwardType_Prop ? cost.iId : 0;
	iLackValue = std::max(cost.iVal - OwnedOf(*profile, mPropId), 0);
	mLabelName->color = IsEnough() ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1};
}

bool CostItem::ExecuteCostDetection(const std::vector<Ref<CostItem>> &costItems)
{
	bool isEnough = true;
	for (const Ref<CostItem> &cost : costItems) {
		if (cost->IsEnough())
			continue;
		isEnough = false;
		if (cost->mPropId != GSProto::enPropId_Gold && cost->mPropId != GSProto::enPropId_Diamond)
			continue;
		UIMessageBoxSgl::Open(cost->mPropId == GSProto::enPropId_Gold ? enMessageGetMoreType::enType_Gold
																	  : enMessageGetMoreType::enType_Diamond);
		break;
	}
	return isEnough;
}
