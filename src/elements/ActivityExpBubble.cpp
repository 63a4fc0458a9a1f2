#include "elements/ActivityExpBubble.h"

#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "elements/BlockGains.h"
#include "elements/FreeLayer.h"
#include "garden/ElementFactory.h"
#include "model/ActivityManager.h"

#include <algorithm>

DESCRIBE(ActivityExpBubble)

void ActivityExpBubble::Create(eAIType kind, int element, const Object &block)
{
	FreeLayer::GetInstance().AddBubble(kind, element, {}, block.LocalPosition() + Vec3(0, 0, 0.5f));
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_ACTIVITY_EXP_OUTPUT, int(kind == eAI_BuildActivityExp ? eAT_Build : eAT_Chest));
}

void ActivityExpBubble::Give(int element, Vec3 place)
{
	constexpr int Counter = 1; // the kind of an award that is a counter, see AwardList.h
	const std::vector<int> numbers =
		Global::SplitToIntArray(ElementFactory::GetInstance().KindItem(element).mClickEffect, '#');
	if (numbers.size() != 3 || numbers[0] != Counter)
		return;
	if (const Currency *currency = Currency::Of(numbers[1]); currency && currency->Has(Currency::ByBubble))
		GainProperty(currency->counter, numbers[2], place);
}

void ActivityExpBubble::ReleaseBubble()
{
	Give(m_BlockId, GetObject().Position());
	Burst();
}
