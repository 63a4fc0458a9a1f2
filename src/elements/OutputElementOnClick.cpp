#include "elements/OutputElementOnClick.h"

#include "board/ShopElements.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/TextOf.h"
#include "core/Effects.h"
#include "elements/ActivityExpBubble.h"
#include "elements/HealthBubble.h"
#include "elements/LoveHeart.h"
#include "engine/Object.h"
#include "garden/ElementFactory.h"
#include "garden/PlayerMap.h"
#include "model/ActivityManager.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(OutputElementOnClick)

namespace {
constexpr int NothingKnownText = 61150;

void Say(int text)
{
	SampleTipsSgl::Open(TextOf(text), TipsType::Warn);
}
}

void OutputElementOnClick::Init(eOutputOnClickType type, std::string_view param)
{
	m_type = type;
	m_ProbableOutputElements = ReadWeightedGroups(param);
	mDrawn = DrawGroup(m_ProbableOutputElements);
	if (type != eOCT_Block)
		return;
	const PlayerMap::Outputs begun = TileMapEditorManager::instance->GetMap()->OutputsOf(Self().id);
	m_OutputElementList = begun.elements;
	m_OutputIndex = begun.index;
}

// Replaces numbers that stand for a list by an element of the list that the player has found. If nothing is left then,
// the next call tries again.
void OutputElementOnClick::FindElements()
{
	if (!m_OutputElementList.empty())
		return;
	for (int element : mDrawn)
		if (const int found = RandomFromBlockIdPool(element); found > 0)
			m_OutputElementList.push_back(found);
}

int OutputElementOnClick::GetCurrentOutputBlockId()
{
	FindElements();
	return m_OutputIndex < int(m_OutputElementList.size())
			   ? ModifyFenroShopElementId(m_OutputElementList[m_OutputIndex])
			   : 0;
}

std::vector<int> OutputElementOnClick::ProbableOutputBlockId() const
{
	std::vector<int> probable;
	for (const WeightedGroup &group : m_ProbableOutputElements)
		for (int element : group.elements)
			for (int one : RandomListBlockIdPool(element))
				if (const int real = ModifyFenroShopElementId(one); real > 0 && !std::ranges::count(probable, real))
					probable.push_back(real);
	return probable;
}

bool OutputElementOnClick::OutputElement()
{
	switch (m_type) {
	case eOCT_Block:
		return OutputBlocks();
	case eOCT_HealthPoint:
		for (int points : mDrawn)
			HealthBubble::Create(GetObject().LocalPosition(), points);
		HealthBubble::ShowTarget();
		return true;
	case eOCT_LoveHeart:
		for (int milliseconds : mDrawn)
			LoveHeart::Create(GetObject().LocalPosition(), milliseconds);
		return true;
	}
	return false;
}

bool OutputElementOnClick::OutputBlocks()
{
	FindElements();
	if (m_OutputElementList.empty() && std::ranges::any_of(mDrawn, [](int element) { return element > 0; })) {
		Say(NothingKnownText);
		return false;
	}
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const int before = m_OutputIndex;
	// The goods of an order come all at once, or wait until there is room for all of them.
	const bool isWhole =
		ElementFactory::GetInstance().isOrderElement(ElementId())
			? manager->Elements()->CreateBlocksAround(m_OutputElementList, Self().area.anchor, {.source = GetObject()})
			: manager->Elements()->CreateBlocksAround2(m_OutputElementList, m_OutputIndex, GetObject());
	if (!isWhole && m_OutputIndex == before)
		Say(enLanguage::KEY_STR_382);
	if (before == 0 && m_OutputIndex > 0) {
		if (Row().mShowConfirmMenu == 1)
			Effects::PlayParticle("effect_kaixiang", manager->GetObject(), GetObject().Position(), 1);
		GainForChestActivity();
	}
	if (m_OutputIndex > 0)
		manager->GetMap()->SetOutputs(Self().id, {m_OutputElementList, m_OutputIndex});
	return isWhole;
}

void OutputElementOnClick::GainForChestActivity()
{
	const int award = Row().mActivityAward;
	if (award > 0 && ActivityManager::IsChestActivityTime())
		ActivityExpBubble::Create(eAI_ChestActivityExp, award, GetObject());
}
