#include "screens/home/FenroGoldMesssageBoxScript.h"

#include "config/AwardList.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "model/ShopFactory.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "ui/PriceFigure.h"
#include "windows/SampleTipsSgl.h"
#include "windows/enFuncName.h"

DESCRIBE(FenroGoldMesssageBoxScript, Open, mLabelTitle, mLabelDes, mLabelNum, mLabelDiamond, OnBtnClick, OnRefuseClick,
	ShowDiamondStore)

void FenroGoldMesssageBoxScript::Open(int num, const OnEventCallBack &callback)
{
	Ref<FenroGoldMesssageBoxScript> box = UIRootCacheManager::GetFunc<FenroGoldMesssageBoxScript>();
	if (!box)
		return callback(enClickType::enType_NO);
	box->SetDisplay(num);
	TuvoCurrencyPropertyScript::ShowItems(box->GetObject(), {CounterItem::Diamonds});
	box->mOnEventCallBack = callback;
}

void FenroGoldMesssageBoxScript::SetDisplay(int num)
{
	const LocManager &texts = LocManager::GetInstance();
	mNeedDiamond = ShopFactory::DiamondsForGold(num);
	mLabelTitle->SetText(texts.GetText(enLanguage::KEY_JUNXIAN_GROUP1));
	mLabelDes->SetText(texts.GetText(enLanguage::KEY_GOLD_BOX));
	mLabelNum->SetText(ToText(num));
	PriceFigure::Of(*mLabelDiamond).Show({Diamonds(mNeedDiamond)});
}

void FenroGoldMesssageBoxScript::OnBtnClick()
{
	if (BoardCounters::GetInstance().Get(eP_Diamond) >= mNeedDiamond)
		return Answer(enClickType::enType_YES);
	ShowDiamondStore();
	SampleTipsSgl::Open(TextOf(enLanguage::KEY_STR_750));
	OnRefuseClick();
}

void FenroGoldMesssageBoxScript::OnRefuseClick()
{
	Answer(enClickType::enType_NO);
}

void FenroGoldMesssageBoxScript::Answer(enClickType answer)
{
	TuvoCurrencyPropertyScript::GiveBack(GetObject());
	if (!AnswerOnce(mOnEventCallBack, answer))
		CloseUI();
}

void FenroGoldMesssageBoxScript::ShowDiamondStore()
{
	OpenWindow(enFuncName_FenroBuyDiamond);
}
