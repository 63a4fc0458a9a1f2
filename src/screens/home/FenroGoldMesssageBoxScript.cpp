#include "screens/home/FenroGoldMesssageBoxScript.h"

#include "config/LocManager.h"
#include "config/TextOf.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "model/ShopFactory.h"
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
	box->mOnEventCallBack = callback;
}

void FenroGoldMesssageBoxScript::SetDisplay(int num)
{
	const LocManager &texts = LocManager::GetInstance();
	mNeedDiamond = ShopFactory::DiamondsForGold(num);
	mLabelTitle->SetText(texts.GetText(enLanguage::KEY_JUNXIAN_GROUP1));
	mLabelDes->SetText(texts.GetText(enLanguage::KEY_GOLD_BOX));
	mLabelNum->SetText(ToText(num));
	mLabelDiamond->SetText(ToText(mNeedDiamond));
}

void FenroGoldMesssageBoxScript::OnBtnClick()
{
	if (BoardCounters::GetInstance().Get(eP_Diamond) >= mNeedDiamond)
		return std::exchange(mOnEventCallBack, {})(enClickType::enType_YES);
	ShowDiamondStore();
	SampleTipsSgl::Open(TextOf(enLanguage::KEY_STR_750));
	OnRefuseClick();
}

void FenroGoldMesssageBoxScript::OnRefuseClick()
{
	std::exchange(mOnEventCallBack, {})(enClickType::enType_NO); // one answer, however fast the player presses
}

void FenroGoldMesssageBoxScript::ShowDiamondStore()
{
	OpenWindow(enFuncName_FenroBuyDiamond);
}
