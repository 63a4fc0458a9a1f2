#include "config/MaterialPrice.h"

#include "config/Currencies.h"
#include "config/ItemFactory.h"
#include "engine/Text.h"
#include "records/gs_shared.h"

#include <algorithm>
#include <cmath>

const RecordRef<QVGame::ItemItem> &MaterialOf(const GSProto::AwardUnit &material)
{
	static const RecordRef<QVGame::ItemItem> none;
	const ItemFactory &items = ItemFactory::GetInstance();
	if (material.iType == GSProto::enAwardType_Item)
		return items.GetItem(material.iId);
	return material.iType == GSProto::enAwardType_Prop ? items.GetItemOfCounter(eP_Gold) : none;
}

double PriceOfOne(const GSProto::AwardUnit &material)
{
	const RecordRef<QVGame::ItemItem> &row = MaterialOf(material);
	return row ? TryReadDecimal(row->mDiamondPrice).value_or(0) : 0;
}

int DiamondsFor(const std::vector<GSProto::AwardUnit> &materials)
{
	double price = 0;
	for (const GSProto::AwardUnit &material : materials)
		price += PriceOfOne(material) * std::max(material.iVal, 0);
	constexpr double Inexact = 1e-6; // the rounding error of a sum such as ten times 0.1
	return int(std::ceil(price - Inexact));
}
