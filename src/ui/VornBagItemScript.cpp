#include "ui/VornBagItemScript.h"

#include "config/ItemFactory.h"
#include "config/TankFactory.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/HeroFigures.h"
#include "records/gs_economy.h"
#include "ui/CommonTipSgl.h"
#include "ui/UITextureInfo.h"

DESCRIBE(VornBagItemScript, mLabelName, mTextureItem1, mStarObjs, mChipsItemObj, mTextureHeroInfo, mQulityBg, mRace,
	mStarObj, mStarRoot)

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
	const bool isHero = item.mEnShopType == GSProto::enShopItemType_Tank;
	mTextureItem1->GetObject().SetActive(!isHero);
	mChipsItemObj->GetObject().SetActive(isHero);
	if (isHero)
		ShowHero();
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

// The background shows the hero's first quality, and the frame his present one.
void VornBagItemScript::ShowHero()
{
	const TankFactory &heroes = TankFactory::GetInstance();
	const auto &hero = heroes.GetTankItem(mDate.mID);
	if (!hero)
		return;
	const int quality = mDate.iQuilty != 0 ? mDate.iQuilty : hero->mQuilty;
	mChipsItemObj->SetSprite(heroFigures::GetHeroQualityBg(quality));
	SetTankStar(heroFigures::GetHeroStarNum(quality));
	if (const auto &skin = heroes.GetTankSkinItemByID(hero->mTankDefaultSkinID))
		mTextureHeroInfo->SetDisplay(skin->mUIArtName);
	mRace->SetSprite(heroFigures::GetRaceIcon(hero->mRaceType));
	mQulityBg->SetSprite(heroFigures::GetQualityBgName(hero->mQuilty));
}

void VornBagItemScript::SetTankStar(int num)
{
	for (int i = 0; i < int(mStarObj.size()); i++)
		mStarObj[i]->SetActive(i < num);
	mStarRoot->LayOut();
}

void VornBagItemScript::TouchPressed(bool isPressed)
{
	QVBaseCellScript::TouchPressed(isPressed);
	if (isPressed)
		CommonTipSgl::Open(mDate);
}
