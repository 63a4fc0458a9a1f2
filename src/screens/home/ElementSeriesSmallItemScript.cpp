#include "screens/home/ElementSeriesSmallItemScript.h"

#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "core/Effects.h"
#include "engine/Text.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "login/NewElements.h"
#include "model/ElementNames.h"
#include "model/ShopFactory.h"
#include "screens/home/FenroElementSeriesScript.h"
#include "screens/home/UILogin.h"
#include "screens/home/UINewMap.h"
#include "ui/InfoShowSgl.h"
#include "ui/UITextureInfo.h"

DESCRIBE(ElementSeriesSmallItemScript, mTextureInfo, mArrowObj, mLockObj, mUnLockObj, mLabelName, mLabelUnitNum,
	mLabelScore, mTextureInfoUnit, OnItemClick, OnUnLockClick)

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
	ShowArrow(isShowArrow);
	if (const auto &row = ElementFactory::GetInstance().ElementItem(mElementID)) {
		ShowName(TextOf(ElementNameLocID(row->mBlockName)));
		if (mLabelScore)
			mLabelScore->SetText(ToText(row->mAddTargetPoint));
	}
	UpdateData();
}

void ElementSeriesSmallItemScript::ShowArrow(bool isShown)
{
	if (mArrowObj)
		mArrowObj->SetActive(isShown);
}

// Shows the name of the element. A name such as "<coin>5" is shown as a picture and a number.
void ElementSeriesSmallItemScript::ShowName(const std::string &name)
{
	if (!mLabelName)
		return;
	const std::size_t end = name.find('>');
	const bool hasPicture = end != name.npos && mTextureInfoUnit && mLabelUnitNum;
	mLabelName->SetText(hasPicture ? "" : name);
	if (!mTextureInfoUnit || !mLabelUnitNum)
		return;
	mTextureInfoUnit->GetObject().SetActive(hasPicture);
	mLabelUnitNum->SetText(hasPicture ? name.substr(end + 1) : "");
	if (hasPicture)
		mTextureInfoUnit->SetDisplay(name.substr(1, end - 1));
}

void ElementSeriesSmallItemScript::UpdateData()
{
	mIsLock = FoundElements::IsElementLocked(mElementID);
	if (mLockObj) {
		mLockObj->SetActive(mIsLock);
		if (mIsLock)
			mTextureInfo->SetDisabledColor();
		else
			mTextureInfo->SetColor({1, 1, 1, 1}, 0.2f);
	}
	if (!mUnLockObj)
		return;
	mIsNewElement = FoundElements::CanGetElementAward(mElementID);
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
		description.empty() ? texts.GetText(ElementNameLocID(row->mBlockName)) : description, GetObject().Position());
}

void ElementSeriesSmallItemScript::OnUnLockClick()
{
	if (!std::exchange(mIsNewElement, false))
		return;
	newElements::Remove(mElementID);
	if (const auto home = UILogin::GetInstanceWithoutCreate())
		home->SetNewElemetnState();
	if (const auto other = UINewMap::GetInstanceWithoutCreate())
		other->SetNewElemetnState();
	FenroElementSeriesScript::SetRedState();
	if (const auto &row = ElementFactory::GetInstance().ElementItem(mElementID))
		ShopFactory::AddResource(
			ItemFactory::GetInstance().CSVStringToAwardUnitList(row->mUnlockElementReward), GetObject().Position());
	OpenChest();
}

// The chest grows and fades, and the element below it appears.
void ElementSeriesSmallItemScript::OpenChest()
{
	constexpr float Fade = 0.5f, Appear = 0.15f, Redraw = 1;
	for (const Ref<Widget> &part : mUnLockObj->GetAllBelow<Widget>()) {
		auto &fade = part->GetObject().GetOrAdd<AlphaTween>();
		fade.from = 1;
		fade.to = 0;
		fade.duration = Fade;
		fade.Restart();
	}
	if (const Ref<Object> gift = mUnLockObj->Find("SpriteUnLock")) {
		auto &growth = gift->GetOrAdd<ScaleTween>();
		growth.to = Vec3(2);
		growth.duration = Appear;
		growth.Restart();
	}
	mTextureInfo->GetObject().SetActive(true);
	Effects::PlayParticle("ui_effect1", mTextureInfo->GetObject(), true);
	auto &appearance = mTextureInfo->GetObject().GetOrAdd<AlphaTween>();
	appearance.from = 0;
	appearance.duration = Appear;
	appearance.Restart();
	CallLater<&ElementSeriesSmallItemScript::PlayAnimationFinish>(Redraw);
}
