#include "elements/CostDiamondAfterClickOpetation.h"

#include "config/LocManager.h"
#include "elements/ElementFactory.h"
#include "engine/Text.h"
#include "model/ShopFactory.h"
#include "ui/UIMessageBoxSgl.h"

DESCRIBE(CostDiamondAfterClickOpetation)

namespace {
constexpr int QuestionText = 61152, OpenText = 61153;
}

void CostDiamondAfterClickOpetation::OnTriggerAfterClick()
{
	const LocManager &texts = LocManager::GetInstance();
	const int price = Row().mBoxCost;
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_OK,
							  .mTitle = texts.GetText(ElementFactory::ElementNameLocID(Row().mBlockName)),
							  .mContent = texts.GetText(QuestionText),
							  .mMidBtnDes = texts.GetText(OpenText),
							  .mCost = price,
							  .mMessageBoxShowType = enMessageBoxShowType::enType_Cost,
							  .strCostXml = Format("1#2#{0}", price)},
		Bind<&CostDiamondAfterClickOpetation::HandleAnswer>(this));
}

// When the box has gone meanwhile, the diamonds come back.
void CostDiamondAfterClickOpetation::HandleAnswer(enClickType type)
{
	UIMessageBoxSgl::PopHidden();
	if (type != enClickType::enType_YES || std::exchange(mIsPaying, true))
		return;
	const GSProto::AwardUnit cost{
		.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Diamond, .iVal = Row().mBoxCost};
	ShopFactory::RemoveResource({cost}, [self = Ref(*this), cost](bool isPaid) {
		if (self)
			self->mIsPaying = false;
		if (self && isPaid)
			self->OnCostSuccessTrigger();
		else if (isPaid)
			ShopFactory::AddResource({cost}, {});
	});
}
