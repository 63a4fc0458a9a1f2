#include "ui/VornBagItemScript.h"

#include "config/ItemFactory.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "records/gs_economy.h"
#include "ui/CommonTipSgl.h"
#include "ui/UITextureInfo.h"

DESCRIBE(VornBagItemScript, mLabelName, mTextureItem1, mStarObjs)

namespace {
bool IsEquipment(const ShopItemInfo &item)
{
	const bool isEquipmentNumber = item.mID > 3000 && item.mID < 4000;
	return item.mEnShopType == GSProto::enShopItemType_Equip ||
		   (item.mEnShopType == GSProto::enShopItemType_Item && isEquipmentNumber);
}

std::string PictureOf(const ShopItemInfo &item)
{
	if (!item.mTextureIcon.empty())
		return item.mTextureIcon;
	const ItemFactory &items = ItemFactory::GetInstance();
	if (IsEquipment(item)) {
		const auto &equipment = items.GetEquipItemByID(item.mID);
		return equipment ? equipment->mUIArtID : "";
	}
	const auto &row = items.GetItem(item.mID);
	return row ? row->mSmallArtID : "";
}
}

void VornBagItemScript::SetDisPlay(const ShopItemInfo &item)
{
	mDate = item;
	if (item.mEnShopType == GSProto::enShopItemType_Tank)
		LogWarning("hero " + std::to_string(item.mID) + " cannot be shown yet");
	else if (item.mEnShopType == GSProto::enShopItemType_Element)
		mTextureItem1->SetDisplay(item.mID);
	else
		mTextureItem1->SetDisplay(PictureOf(item));
	for (int i = 0; i < int(mStarObjs.size()); i++)
		mStarObjs[i]->SetActive(IsEquipment(item) && i < item.iLevel);
	if (!mLabelName)
		return;
	mLabelName->SetText(ToText(item.mOwnCount));
	mLabelName->GetObject().SetActive(item.mOwnCount > 1);
}

void VornBagItemScript::TouchPressed(bool isPressed)
{
	QVBaseCellScript::TouchPressed(isPressed);
	if (isPressed)
		CommonTipSgl::Open(mDate);
}
