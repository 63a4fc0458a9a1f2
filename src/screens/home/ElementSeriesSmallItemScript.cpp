#include "screens/home/ElementSeriesSmallItemScript.h"

#include "board/TileMapEditorManager.h"
#include "config/ItemFactory.h"
#include "core/AssetBundleMgr.h"
#include "core/GameTool.h"
#include "elements/ElementFactory.h"
#include "engine/Object.h"
#include "engine/ui/Picture.h"
#include "login/LoginManager.h"
#include "model/ShopFactory.h"
#include "screens/home/FenroElementSeriesScript.h"
#include "screens/home/UILogin.h"
#include "screens/home/UINewMap.h"
#include "ui/InfoShowSgl.h"
#include "ui/LocManager.h"
#include "ui/UITextureInfo.h"

DESCRIBE(ElementSeriesSmallItemScript, mTextureInfo, mArrowObj, mLockObj, mUnLockObj, OnItemClick, OnUnLockClick)

void ElementSeriesSmallItemScript::SetDisplay(int iElementID, bool isShowArrow, bool isShop)
{
	mElementID = iElementID;
	const std::string sign = "lock_shop" + std::to_string(iElementID);
	if (!isShop)
		mTextureInfo->SetDisplay(iElementID);
	else if (ElementFactory::GetInstance().isElementShopID(iElementID) &&
			 AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, sign).Picture())
		mTextureInfo->SetDisplay(sign);
	else
		mTextureInfo->SetDisplay("lock_shopCommon");
	if (mArrowObj)
		mArrowObj->SetActive(isShowArrow);
	UpdateData();
}

void ElementSeriesSmallItemScript::UpdateData()
{
	mIsLock = TileMapEditorManager::IsElementLocked(mElementID);
	if (mLockObj) {
		mLockObj->SetActive(mIsLock);
		if (mIsLock)
			mTextureInfo->SetDisabledColor();
		else
			mTextureInfo->SetColor({1, 1, 1, 1}, 0.2f);
	}
	if (!mUnLockObj)
		return;
	mIsNewElement = TileMapEditorManager::CanGetElementAward(mElementID);
	mUnLockObj->SetActive(mIsNewElement);
	mTextureInfo->GetObject().SetActive(!mIsNewElement);
}

void ElementSeriesSmallItemScript::SetAlpha(float alpha)
{
	mTextureInfo->GetObject().Get<Widget>()->SetAlpha(alpha);
}

void ElementSeriesSmallItemScript::SetTipState(bool isShown)
{
	if (const Ref<Object> tip = GetObject().Find("SpriteTip"))
		tip->SetActive(isShown);
}

void ElementSeriesSmallItemScript::SetSelectState(bool isShown)
{
	if (const Ref<Object> frame = GetObject().Find("SpriteSelect"))
		frame->SetActive(isShown);
}

void ElementSeriesSmallItemScript::OnItemClick()
{
	const auto &row = ElementFactory::GetInstance().ElementItem(mElementID);
	if (mIsLock || !row)
		return;
	const LocManager &texts = LocManager::GetInstance();
	const std::string description = texts.GetText(row->mBlockDes);
	InfoShowSgl::Open(
		description.empty() ? texts.GetText(ElementFactory::ElementNameLocID(row->mBlockName)) : description,
		GetObject().Position());
}

void ElementSeriesSmallItemScript::OnUnLockClick()
{
	if (!std::exchange(mIsNewElement, false))
		return;
	LoginManager::RemoveNewElement(mElementID);
	if (const auto home = UILogin::GetInstanceWithoutCreate())
		home->SetNewElemetnState();
	if (const auto other = UINewMap::GetInstanceWithoutCreate())
		other->SetNewElemetnState();
	FenroElementSeriesScript::SetRedState();
	if (const auto &row = ElementFactory::GetInstance().ElementItem(mElementID))
		ShopFactory::AddResource(
			ItemFactory::GetInstance().CSVStringToAwardUnitList(row->mUnlockElementReward), GetObject().Position());
	GameTool::PlayParticle("ui_effect1", GetObject(), true);
	UpdateData();
}
