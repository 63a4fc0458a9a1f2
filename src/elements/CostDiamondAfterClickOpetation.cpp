#include "elements/CostDiamondAfterClickOpetation.h"

#include "board/BoardTouch.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/AwardList.h"
#include "config/LocManager.h"
#include "engine/Text.h"
#include "garden/rules/Search.h"
#include "model/ElementNames.h"
#include "model/Ledger.h"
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
							  .mTitle = texts.GetText(ElementNameLocID(Row().mBlockName)),
							  .mContent = texts.GetText(QuestionText),
							  .mMidBtnDes = texts.GetText(OpenText),
							  .mCost = price,
							  .mMessageBoxShowType = enMessageBoxShowType::enType_Cost,
							  .strCostXml = Format("1#2#{0}", price)},
		[place = Self().area.anchor](enClickType answer) { HandleAnswer(place, answer); });
}

// The board may have been replaced meanwhile, and the element with it: it is looked for by its cell.
void CostDiamondAfterClickOpetation::HandleAnswer(Cell place, enClickType answer)
{
	UIMessageBoxSgl::PopHidden();
	if (answer != enClickType::enType_YES || !TheBoard())
		return;
	const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(place);
	if (const auto box = block ? block->Get<CostDiamondAfterClickOpetation>() : nullptr)
		box->Pay();
}

// Pays the diamonds, and then opens the box. If the box is gone by then, the diamonds come back.
void CostDiamondAfterClickOpetation::Pay()
{
	const GSProto::AwardUnit cost = Diamonds(Row().mBoxCost);
	Ledger::Begin({.price = {cost}, .once = "open box " + ToText(Self().id), .onPaid = [self = Ref(*this)] {
					   if (!self)
						   return false;
					   self->OnCostSuccessTrigger();
					   return true;
				   }});
}

void CostDiamondAfterClickOpetation::OnCostSuccessTrigger()
{
	if (Row().mElementAfterClick > 0) // otherwise Vanish plays it
		PlayClickDisappearEffect();
	AfterClickOpetation::OnTriggerAfterClick();
}

void CostDiamondAfterClickOpetation::OnCostDiamondSuccessSelectedBlock(int blockId)
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Ref<Object> block = blockId > 0 && manager->GetBoard()
								  ? manager->Elements()->BlockOf(FindOpen(*manager->GetBoard(), blockId))
								  : BoardTouch::GetInstance().SelectedBlock();
	if (const Ref<CostDiamondAfterClickOpetation> box = block ? block->Get<CostDiamondAfterClickOpetation>() : nullptr)
		box->OnCostSuccessTrigger();
}
