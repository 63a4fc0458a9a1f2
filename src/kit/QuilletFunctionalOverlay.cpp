#include "kit/QuilletFunctionalOverlay.h"

#include "engine/Log.h"
#include "engine/Text.h"

#include <algorithm>

DESCRIBE(QuilletFunctionalObject, parentBlock)
DESCRIBE(QuilletFunctionalOverlay, mapData)

MapCell CellOf(const Block &block)
{
	return {block.x, block.y, block.depth};
}

Ref<QuilletFunctionalObject> QuilletFunctionalOverlay::GetDataAt(const MapCell &cell) const
{
	const auto data = std::ranges::find_if(
		mapData, [&](const auto &known) { return known && known->ParentBlock() && known->Cell() == cell; });
	return data == mapData.end() ? nullptr : *data;
}

void QuilletFunctionalOverlay::AddData(const Ref<QuilletFunctionalObject> &data)
{
	const MapCell cell = data->Cell();
	if (RemoveDataAt(cell))
		LogWarning(Format(
			"Already contained functional overlay data at: ({0}, {1}, {2}): removing.", cell.x, cell.y, cell.depth));
	mapData.push_back(data);
}

Ref<QuilletFunctionalObject> QuilletFunctionalOverlay::RemoveDataAt(const MapCell &cell)
{
	const Ref<QuilletFunctionalObject> data = GetDataAt(cell);
	if (data)
		std::erase(mapData, data);
	return data;
}

QuilletTarget::QuilletTarget(const Ref<Block> &parentBlock, const Ref<Block> &targetBlock)
	: QuilletTarget_parentBlock(parentBlock), targetDifference(CellOf(*targetBlock) - CellOf(*parentBlock))
{
}

MapCell QuilletTarget::GetTargetCoordinates() const
{
	if (QuilletTarget_parentBlock)
		return CellOf(*QuilletTarget_parentBlock) + targetDifference;
	LogWarning("Parent Block is null for Quillet Target");
	return {};
}
