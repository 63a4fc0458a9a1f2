#include "lobby/UIBuyTankMessageBoxSgl.h"

#include "config/LocManager.h"
#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "lobby/Lobby.h"
#include "model/ShopFactory.h"
#include "ui/UITextureInfo.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(UIBuyTankMessageBoxScript, mName, mTextureInfo, mCostNum, mSpriteCost)
DESCRIBE(UIBuyTankMessageBoxSgl)

namespace {
constexpr int Title = 61723, Buy = 61724, NotForSale = 61725;

// Heroes cannot be bought yet, and a player who tries is told so.
void AnswerBuyer(enClickType answer)
{
	UIBuyTankMessageBoxSgl::PopHidden();
	if (answer == enClickType::enType_YES)
		SampleTipsSgl::Open(TextOf(NotForSale));
}

void OfferFirstHero()
{
	const LocManager &texts = LocManager::GetInstance();
	const TankFactory &heroes = TankFactory::GetInstance();
	if (heroes.GetTankItemList().empty())
		return SampleTipsSgl::Open(texts.GetText(NotForSale));
	const auto &hero = heroes.GetTankItemList().front();
	const auto &skin = heroes.GetTankSkinItemByID(hero->mTankDefaultSkinID);
	UIBuyTankMessageBoxSgl::Open({.mTitle = texts.GetText(Title),
									 .mContent = texts.GetText(hero->mNameLocID),
									 .mLeftBtnDes = texts.GetText(enLanguage::KEY_GIFT_AD_9_NAME),
									 .mRightBtnDes = texts.GetText(Buy),
									 .mCost = 500,
									 .mTankTexture = skin ? skin->mUIArtName : ""},
		Bind<&AnswerBuyer>());
}

const LobbyDoor firstHeroDoor(Title, &OfferFirstHero);
}

void UIBuyTankMessageBoxSgl::Open(const MessageBoxData &data, OnEventCallBack callback)
{
	if (const Ref<UIBuyTankMessageBoxScript> box = UIWindowSgl::Open())
		box->Open(data, std::move(callback));
}

void UIBuyTankMessageBoxScript::ShowBody(const MessageBoxData &data)
{
	mName->SetText(data.mContent);
	mTextureInfo->SetDisplay(data.mTankTexture);
	mCostNum->SetText(ToText(data.mCost));
	mSpriteCost->SetSprite(ShopFactory::GetStrMonetarySprite(data.mEnMonetaryUnitType));
}

void UIBuyTankMessageBoxScript::OnCloseEvent()
{
	UIBuyTankMessageBoxSgl::PopHidden();
}
