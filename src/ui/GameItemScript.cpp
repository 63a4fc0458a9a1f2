#include "ui/GameItemScript.h"

#include "config/ItemFactory.h"
#include "config/TankFactory.h"
#include "engine/Log.h"
#include "records/gs_economy.h"

DESCRIBE(GameItemScript)

namespace {
// Things that heroes wear stand in tables of their own.
template <class Row>
ShopItemInfo Worn(const RecordRef<Row> &row, int kind, const GSProto::AwardUnit &award)
{
	return {.mID = award.iId, .mEnShopType = kind, .mTextureIcon = row ? row->mUIArtName : "", .mOwnCount = award.iVal};
}

std::optional<ShopItemInfo> RowOf(const GSProto::AwardUnit &award)
{
	const TankFactory &heroes = TankFactory::GetInstance();
	if (award.iType == GSProto::enAwardType_Skin)
		return Worn(heroes.GetTankSkinItemByID(award.iId), GSProto::enShopItemType_Skin, award);
	if (award.iType == GSProto::enAwardType_Shell)
		return Worn(heroes.GetTankShellItemByID(award.iId), GSProto::enShopItemType_Shell, award);
	return ItemFactory::GetInstance().GetShopItemInfo(award);
}
}

void GameItemScript::SetDisplay(const GSProto::AwardUnit &award)
{
	if (const std::optional<ShopItemInfo> row = RowOf(award))
		SetDisPlay(*row);
	else
		LogWarning(
			"there is nothing to show for award " + std::to_string(award.iType) + " " + std::to_string(award.iId));
}
