#include "board/ShopElements.h"

#include "garden/ElementFactory.h"
#include "garden/MapLimits.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/WeightedGroups.h"
#include "garden/rules/Search.h"

namespace {
constexpr int FirstPart = 201, LastPart = 215;
constexpr int FirstShop = 216;
constexpr int SeriesStep = 30;
}

int ModifyFenroShopElementId(int blockId)
{
	const std::shared_ptr<PlayerMap> map = OpenMap::Get();
	if (blockId < FirstPart || blockId > LastPart || !map)
		return blockId;
	const ElementFactory &elements = ElementFactory::GetInstance();
	int series = 0;
	while (series < MapLimits::s_ShopNum && FindOpenOrIsotope(map->board, FirstShop + series * SeriesStep))
		series++;
	const int element = blockId + series * SeriesStep;
	const bool isOpen = series < MapLimits::s_ShopNum && elements.ElementItem(element);
	return isOpen ? element : elements.KindItem(blockId).mChangeBlockId;
}

std::string ModifyOutputItemParams(std::string_view text)
{
	std::string modified;
	for (const WeightedGroup &group : ReadWeightedGroups(text)) {
		std::string elements;
		for (int element : group.elements)
			elements += (elements.empty() ? "" : ",") + std::to_string(ModifyFenroShopElementId(element));
		modified += (modified.empty() ? "" : "|") + elements + "#" + std::to_string(group.weight);
	}
	return modified;
}
