#include "screens/economy/FenroMaterialMessageBoxScript.h"

#include "config/AwardList.h"
#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/MaterialPrice.h"
#include "config/QVButtonSoundScript.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "engine/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "garden/BoardCounters.h"
#include "screens/economy/CoinInfoPanelSgl.h"
#include "screens/economy/FenroOrderScript.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "ui/MaterialItemScript.h"
#include "ui/PriceFigure.h"
#include "windows/SampleTipsSgl.h"
#include "windows/enFuncName.h"

DESCRIBE(FenroMaterialMessageBoxScript, Open, mGrid, mLabelDiamond, mFindBtnObj, mNormalBtnObj, mLabelTitle, mLabelDes,
	OnBtnClick, OnRefuseClick, OnFindClick, ShowDiamondStore)

namespace {
// Numbers of texts.
constexpr int MoreMaterials = 675, BuyMaterials = 538;
}

void FenroMaterialMessageBoxScript::Open(
	const std::vector<GSProto::AwardUnit> &materialList, const OnEventCallBack &callback)
{
	const Ref<FenroMaterialMessageBoxScript> box = UIRootCacheManager::GetFunc<FenroMaterialMessageBoxScript>();
	if (!box)
		return callback(enClickType::enType_NO);
	box->SetDisplay(materialList);
	box->mOnEventCallBack = callback;
	GuidePanelSgl::ClearCurrentGuideObj();
	box->CallLater<&FenroMaterialMessageBoxScript::OnCheckGuide>(0.5f);
}

Vec3 FenroMaterialMessageBoxScript::GetOKBtnPosition()
{
	const Ref<FenroMaterialMessageBoxScript> box = UIRootCacheManager::GetFuncNoCreate<FenroMaterialMessageBoxScript>();
	return box ? box->mFindBtnObj->Position() : Vec3(0);
}

void FenroMaterialMessageBoxScript::OnCheckGuide()
{
	GuideManager::GetInstance().GuideJumpStep(enGuide_GuideMakeOrder, 4);
}

void FenroMaterialMessageBoxScript::SetDisplay(const std::vector<GSProto::AwardUnit> &materialList)
{
	const bool isGuided = GuideManager::GetInstance().mCurrentGuide == enGuide_GuideMakeOrder;
	mFindBtnObj->SetActive(isGuided);
	mNormalBtnObj->SetActive(!isGuided);
	if (!isGuided)
		TuvoCurrencyPropertyScript::ShowItems(GetObject(), {CounterItem::Diamonds});
	for (const Ref<Object> &old : mGrid->GetObject().Children())
		DestroyNow(old);
	const Ref<Object> cell = AssetBundleMgr::GetAssetObject(BundleKind::Ui, "MaterialItem").Template();
	bool isGold = false;
	for (const GSProto::AwardUnit &material : materialList) {
		const auto &item = MaterialOf(material);
		if (!item)
			continue;
		isGold |= material.iType == GSProto::enAwardType_Prop;
		const Ref<Object> shown = AddChild(mGrid->GetObject(), cell);
		shown->Get<MaterialItemScript>()->SetDisplay(item->mID, material.iVal, 0);
		if (isGuided)
			continue;
		shown->Add<QVButtonSoundScript>();
		shown->Add<Button>().onClick.Add(Handler<>([id = item->mID] { CoinInfoPanelSgl::Open(id); }));
	}
	mGrid->LayOut();

	const LocManager &texts = LocManager::GetInstance();
	mLabelTitle->SetText(texts.GetText(isGold ? int(enLanguage::KEY_JUNXIAN_GROUP1) : MoreMaterials));
	mLabelDes->SetText(texts.GetText(isGold ? int(enLanguage::KEY_GOLD_BOX) : BuyMaterials));
	mNeedDiamond = DiamondsFor(materialList);
	PriceFigure::Of(*mLabelDiamond).Show({Diamonds(mNeedDiamond)});
}

void FenroMaterialMessageBoxScript::OnBtnClick()
{
	if (BoardCounters::GetInstance().Get(eP_Diamond) >= mNeedDiamond)
		return Answer(enClickType::enType_YES);
	ShowDiamondStore();
	SampleTipsSgl::Open(TextOf(enLanguage::KEY_STR_750));
	Answer(enClickType::enType_NO);
}

void FenroMaterialMessageBoxScript::Answer(enClickType answer)
{
	if (!AnswerOnce(mOnEventCallBack, answer))
		CloseUI();
}

void FenroMaterialMessageBoxScript::OnRefuseClick()
{
	CancelAllCalls();
	GuideManager::GetInstance().GuideJumpStep(enGuide_GuideMakeOrder, 3);
	Answer(enClickType::enType_NO);
}

void FenroMaterialMessageBoxScript::OnFindClick()
{
	CancelAllCalls();
	Close();
	FenroOrderScript::Close();
	UIRootCacheManager::Close(enFuncName_FenroOrderShop); // the order book would hide what is shown
	GuideManager::GetInstance().GuideJumpStep(enGuide_GuideMakeOrder, 5);
}

void FenroMaterialMessageBoxScript::ShowDiamondStore()
{
	OpenWindow(enFuncName_FenroBuyDiamond);
}
