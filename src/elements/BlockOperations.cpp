#include "board/BoardLife.h"

#include "board/Reached.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/GlobalEventManager.h"
#include "elements/AddPropertyOnClick.h"
#include "elements/AutoClick.h"
#include "elements/ChangeBlockId.h"
#include "elements/ChangeBlockIdOnNewFoundElement.h"
#include "elements/CostDiamondAfterClickOpetation.h"
#include "elements/DevourBlock.h"
#include "elements/FlyToTargetOnClick.h"
#include "elements/ManualAction.h"
#include "elements/OpenOrderMenuAfterClick.h"
#include "elements/OutputElementOnClick.h"
#include "elements/RecyclingAction.h"
#include "elements/ReduceProgressTime.h"
#include "elements/TimerDisappear.h"
#include "elements/TimerOutputClickable.h"
#include "elements/TimerOutputElement.h"
#include "elements/TreatBlockAfterClick.h"
#include "engine/Object.h"
#include "engine/Random.h"
#include "engine/motion/Tweens.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"
#include "tilemap/BlockSet.h"

#include <algorithm>

using QVGame::ElementItem;

namespace {
// Something that an element can do: a test that tells which rows of the table ask for it, and the function that adds it
// to a block. A tap calls the operations of a block in the order of this list.
struct Ability {
	bool (*isWanted)(const ElementItem &row);
	void (*start)(Object &block, const ElementItem &row);
};
constexpr Ability abilities[] = {
	{[](const ElementItem &row) { return row.mBoxCost > 0; },
		[](Object &block, const ElementItem &row) {
			block.Add<CostDiamondAfterClickOpetation>().SetElementAfterClick(
				row.mElementAfterClick, row.mChangeOnClickInstantly > 0);
		}},
	{[](const ElementItem &row) { return row.mElementAfterClick != 0 && row.mBoxCost <= 0; },
		[](Object &block, const ElementItem &row) {
			block.Add<AfterClickOpetation>().SetElementAfterClick(
				row.mElementAfterClick, row.mChangeOnClickInstantly > 0);
		}},
	{[](const ElementItem &row) { return !row.mClickEffect.empty(); },
		[](Object &block, const ElementItem &row) { block.Add<AddPropertyOnClick>().Init(row.mClickEffect); }},
	{[](const ElementItem &row) { return row.mHealthPoint > 0; },
		[](Object &block, const ElementItem &) { block.Add<TreatBlockAfterClick>(); }},
	{[](const ElementItem &row) { return !row.mElementAutoOutput.empty() && row.mElementAutoOutputTimer > 0; },
		[](Object &block, const ElementItem &) { block.Add<TimerOutputElement>().Init(); }},
	{[](const ElementItem &row) { return std::ranges::count(row.mElementLeftTime, '#') == 1; },
		[](Object &block, const ElementItem &) { block.Add<TimerDisappear>().Init(); }},
	{[](const ElementItem &row) {
		 return !row.mElementClickGet.empty() && row.mElementClickGetInterval > 0 && row.mElementClickGetMax > 0;
	 },
		[](Object &block, const ElementItem &) { block.Add<TimerOutputClickable>().Init(); }},
	{[](const ElementItem &row) { return row.mLoveHeartParam > 0; },
		[](Object &block, const ElementItem &row) {
			block.Add<OutputElementOnClick>().Init(eOCT_LoveHeart, std::to_string(row.mLoveHeartParam) + "#1");
		}},
	{[](const ElementItem &row) { return row.mOrderMenu > 0; },
		[](Object &block, const ElementItem &row) { block.Add<OpenOrderMenuAfterClick>().Init(row.mOrderMenu); }},
	{[](const ElementItem &row) { return row.mChangeBlockId > 0; },
		[](Object &block, const ElementItem &row) { block.Add<ChangeBlockId>().Init(row.mChangeBlockId); }},
	{[](const ElementItem &row) { return !row.mActionParam.empty(); },
		[](Object &block, const ElementItem &) { block.Add<ManualAction>().Init(); }},
	{[](const ElementItem &row) { return row.mFlyToTargetOnClick > 0; },
		[](Object &block, const ElementItem &) { block.Add<FlyToTargetOnClick>(); }},
	{[](const ElementItem &row) { return row.mIsDevourer > 0; },
		[](Object &block, const ElementItem &) { block.Add<DevourBlock>().Init(); }},
	{[](const ElementItem &row) { return !row.mOnNewFoundChangeId.empty(); },
		[](Object &block, const ElementItem &row) {
			block.Add<ChangeBlockIdOnNewFoundElement>().Init(row.mOnNewFoundChangeId);
		}},
	{[](const ElementItem &row) { return row.mReduceProgressTime > 0; },
		[](Object &block, const ElementItem &) { block.Add<ReduceProgressTime>().Init(); }},
	{[](const ElementItem &row) { return row.mAutoClick > 0; },
		[](Object &block, const ElementItem &) { block.Add<AutoClick>(); }},
	{[](const ElementItem &row) { return row.mTypeId == RecyclingAction::WhatMerchantsBuy(); },
		[](Object &block, const ElementItem &) { block.Add<RecyclingAction>().Init(); }},
};

// Starts the slow movement that some blocks have. Each starts at another moment, so that a whole meadow does not move
// in step.
void Breathe(const Object &block)
{
	const Ref<BlockSet> look = block.Get<BlockSet>();
	const Ref<Object> picture = look && look->currentObject ? look->currentObject->Find("Picture") : nullptr;
	const Ref<ScaleTween> breath = picture ? picture->Get<ScaleTween>() : nullptr;
	if (!breath)
		return;
	breath->delay = RandomFloat(0, 2 * breath->duration);
	breath->SetEnabled(true);
}
}

void boardLife::StartBlockOperation(Object &block)
{
	if (block.Get<ElementOperation>())
		return;
	Breathe(block);
	if (TileMapEditorManager::instance->IsGuest())
		return;
	const int element = TileMapEdit::GetBlockId(block);
	if (element == elementId::Worker)
		GlobalEventManager::GetInstance().SetEvent(EVENT_GUIDE_WORKER_APPEAR, Ref<Object>(block));
	reached::Find(element);
	const ElementItem &row = ElementFactory::GetInstance().KindItem(element);
	for (const Ability &ability : abilities)
		if (ability.isWanted(row))
			ability.start(block, row);
}

void boardLife::StopBlockOperation(const Object &block)
{
	for (const Ref<ElementOperation> &operation : block.GetAllBelow<ElementOperation>(true))
		DestroyNow(Ref<Component>(operation));
}
