#include "model/OwnedItems.h"

#include "config/ItemFactory.h"
#include "config/ShopItemInfo.h"
#include "config/TextOf.h"
#include "engine/Text.h"
#include "garden/BoardCounters.h"
#include "model/BagSystem.h"
#include "model/OwnPlayer.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

namespace {
constexpr std::pair<int, int PlayInfoData::*> countedByProfile[] = {
	{1043, &PlayInfoData::mIron},
	{2004, &PlayInfoData::mArenaMoney},
	{2005, &PlayInfoData::mUnionMoney},
	{2006, &PlayInfoData::mMazeMoney},
	{2007, &PlayInfoData::mForeignMoney},
};
}

int OwnedItems::CountOf(int iItemID)
{
	if (const Currency *currency = Currency::OfItem(iItemID))
		return std::max(0, BoardCounters::GetInstance().Get(currency->counter));
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const Ref<BagSystem> bag = OwnSystem<BagSystem>();
	if (!profile || !bag)
		return 0;
	for (const auto &[item, figure] : countedByProfile)
		if (item == iItemID)
			return (*profile).*figure;
	return bag->GetSameItemCount(iItemID);
}

bool OwnedItems::isEnoughItem(int iItemID, int iCount, bool isShowCoinInfo)
{
	const ItemFactory &items = ItemFactory::GetInstance();
	if (!OwnProfile() || (!items.GetItem(iItemID) && !items.GetEquipItemByID(iItemID)))
		return false;
	const bool isEnough = CountOf(iItemID) >= iCount;
	if (!isEnough && isShowCoinInfo)
		OpenWindow(enFuncName_Tuvo_CoinInfoPanel, {iItemID, true});
	return isEnough;
}

bool OwnedItems::isEnoughShopItem(const ShopItemInfo &shopItemInfo, bool isShowCoinInfo)
{
	return isEnoughItem(shopItemInfo.mID, shopItemInfo.mOwnCount, isShowCoinInfo);
}

// Names start with a capital letter, which is wrong within a sentence.
std::string OwnedItems::TooLittleOf(int nameText)
{
	std::string name = TextOf(nameText);
	if (!name.empty() && name[0] >= 'A' && name[0] <= 'Z')
		name[0] += 'a' - 'A';
	return Format(TextOf(enLanguage::KEY_STR_1039), name);
}

bool OwnedItems::isEnoughMaterials(std::string_view strCsv)
{
	return std::ranges::all_of(ItemFactory::GetInstance().CSVStringToAwardUnitList(strCsv),
		[](const GSProto::AwardUnit &material) { return isEnoughItem(material.iId, material.iVal); });
}
