#include "board/UsedElements.h"

#include "board/BoardLife.h"
#include "board/BoardView.h"
#include "config/ItemFactory.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/rules/ElementId.h"
#include "model/Ledger.h"
#include "model/TankSystem.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"

using namespace GSProto;

namespace {
constexpr int ToBoard = 2; // the second number in the effect of an item that becomes an element

const Deed giveElement("element from the bag", [](const std::string &about) {
	const std::optional<int> element = TryReadInt(about);
	if (element)
		boardLife::Keep(*element, boardView::Middle());
	return element.has_value();
});
}

void usedElements::Use(int element, Cell cell)
{
	const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(element);
	Deal::Awards gives;
	for (const Award &award : ReadAwardList(row.mClickEffect))
		gives.push_back({.iType = award.type,
			.iId = award.id,
			.iVal = award.value != 0 ? award.value : elementId::CountOf(element)});
	Ledger::Begin({.request = {.iCmd = CMD_USEBLOCKID,
					   .csUseblockid = CMD_USEBLOCKID_CS{.iBlockID = elementId::KindOf(element),
						   .iBlockX = cell.x,
						   .iBlockY = cell.y,
						   .iBlockIDValue = elementId::CountOf(element)}},
		.handedOver = {{.iType = enAwardType_Element, .iId = element, .iVal = 1}},
		.serverGives = gives});
}

usedElements::InBag usedElements::FindInBag(int item)
{
	const auto &row = ItemFactory::GetInstance().GetItem(item);
	if (!row || row->mItemType != enItemType_Element)
		return {};
	const std::vector<int> effect = Global::SplitToIntArray(row->mUseEffect, '#');
	const bool isForMap = effect.size() == 3 && effect[0] >= 0 && effect[0] < eMM_Num && effect[1] == ToBoard;
	return isForMap ? InBag{effect[2], eMapMode(effect[0])} : InBag();
}

void usedElements::Hear(const CMD_USEBLOCKID_SC &answer)
{
	if (answer.iResult != 0)
		return;
	if (const std::shared_ptr<PlayerMap> map = OpenMap::Get()) {
		const Vec3 place = boardView::PlaceOf(map->board.GetLand(), {answer.iBlockX, answer.iBlockY});
		for (const Award &award : ReadAwardList(answer.strAward))
			GlobalEventManager::GetInstance().SetEvent(
				EVENT_MAP_EDIT_RESOURCE_COLLECT, EventArgs_ResourceCollectInfo{award, place});
	}
	TankSystem::RefreshTankSystem(answer.updateAssets);
}

void usedElements::Hear(const CMD_ITEMBAG_SC &answer)
{
	if (answer.iResult != 0 || answer.iAction != enITEMBAGType_Use)
		return;
	TankSystem::RefreshTankSystem(answer.updateAssets);
	for (const auto &used : answer.lstUsedItems)
		if (const InBag given = FindInBag(used->iItemID); given.element > 0)
			for (int i = 0; i < used->iCount; i++)
				Ledger::Begin({.deed = &giveElement, .about = std::to_string(given.element), .map = given.mode});
}
