#include "elements/BlockGains.h"

#include "board/BoardView.h"
#include "board/OnScreens.h"
#include "board/TileMapEdit.h"
#include "config/ItemFactory.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "elements/CostDiamondBubble.h"
#include "elements/JumpNumManager.h"
#include "engine/Random.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "model/ShopFactory.h"
#include "ui/UICommonGoldAnimationSgl.h"
#include "windows/HomeScreen.h"

namespace {
void Gain(ePropId counter, int gain, const Object &block)
{
	if (gain > 0)
		GainProperty(counter, gain, boardView::MiddleOf(block));
}

const QVGame::ElementItem &RowOf(const Object &block)
{
	return ElementFactory::GetInstance().KindItem(TileMapEdit::GetBlockId(block));
}
}

void GainProperty(ePropId counter, int gain, Vec3 place)
{
	BoardCounters &counters = BoardCounters::GetInstance();
	if (counter == eP_Gold)
		counters.Add(eP_GoldLifeEarned, gain);
	if (counter == eP_MagicStick)
		counters.Add(eP_MagicStickCount, gain);
	counters.Add(counter, gain, place);
	if (counter == eP_ActivityInstanceExp)
		GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_OUTPUT, *OpenMap::m_ActivityId);
}

void AddExpOrGold(const Object &block)
{
	constexpr ePropId experience[eMM_Num] = {eP_Exp, eP_InstanceExp, eP_ActivityInstanceExp};
	const QVGame::ElementItem &row = RowOf(block);
	Gain(experience[OpenMap::m_MapMode], row.mGainExp, block);
	Gain(eP_Gold, row.mGainGold, block);
}

void BuildFinishExtraAward(const std::string &award, Vec3 place)
{
	constexpr int Always = 10000;
	const std::vector<int> numbers = Global::SplitToIntArray(award, '#');
	if (numbers.size() >= 3 && RandomInt(0, Always) < numbers[1])
		CostDiamondBubble::Create(numbers[0], place);
}

void BlockDisappearGainExp(const Object &block)
{
	Gain(OpenMap::IsMainGame() ? eP_Exp : eP_InstanceExp, RowOf(block).mDisappearGainExp, block);
}

void BlockDisappearGainGold(const Object &block)
{
	Gain(eP_Gold, RowOf(block).mDisappearGainGold, block);
}

void RecyclingGetGold(const Object &block)
{
	const int gold = RowOf(block).mDisappearGainGold;
	const Ref<Object> door = homeScreen::SpecialActivity();
	if (!door)
		return BlockDisappearGainGold(block);
	BoardCounters::GetInstance().Add(eP_Gold, gold);
	UICommonGoldAnimationSgl::Open({.enType = enTypeCommonGoldAnimation_Element,
		.iGoldNum = 1,
		.start = OnScreens(boardView::MiddleOf(block)),
		.target = door->Position(),
		.oneGoldFinish =
			[gold, door](Object &) {
				if (gold <= 0 || !door)
					return;
				const auto &item = ItemFactory::GetInstance().GetItemOfCounter(eP_Gold);
				JumpNumManager::GetInstance().PlayFenroHarvestTip(door->Position(), gold, item ? item->mID : 0, 0, 1);
				ShopFactory::NotifyUIPropChanged(eP_Gold, gold, door->Position());
			},
		.iElementID = TileMapEdit::GetBlockId(block),
		.tra = door});
}
