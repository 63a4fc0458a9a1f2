#include "screens/economy/FenroOrderItemScript.h"

#include "config/CommonTexts.h"
#include "config/ItemFactory.h"
#include "config/TextOf.h"
#include "elements/CustomerOrders.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/ElementNames.h"
#include "model/OwnPlayer.h"
#include "model/OwnedItems.h"
#include "screens/economy/OrderMark.h"
#include "ui/UITextureInfo.h"

DESCRIBE(
	FenroOrderItemScript, mOrderTarget, mOrderRewards, mRewardGrid, mTip, mLock, mLabelLock, mLabelName, mSelectBgObj)

namespace {
constexpr Color LockedColor{1, 191 / 255.f, 129 / 255.f, 1};
constexpr float MaterialSize = 30, MaterialsWidth = 128;
}

void FenroOrderItemScript::SetDisplay(int iElementID, CustomerOrders::FenroOrderState type)
{
	mElementID = iElementID;
	mOrderTarget->SetDisplay(iElementID);
	mLabelName->SetText(TextOf(ElementNameLocID(ElementFactory::GetInstance().KindItem(iElementID).mBlockName)));
	const auto &order = ElementFactory::GetInstance().ElementProduceItem(iElementID);
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const bool isLocked = order && profile && profile->mPlayerLevel < order->mUnLockLevel;
	mLock->SetActive(isLocked);
	if (isLocked)
		mLabelLock->SetText(Format(TextOf(CommonText::LevelNumber), order->mUnLockLevel));
	mOrderTarget->SetColor(isLocked ? LockedColor : Color{1, 1, 1, 1}, 0);
	ShowOrderMark(*mTip, type);
	if (order)
		ShowMaterials(order->mNeedMaterial, isLocked);
}

void FenroOrderItemScript::ShowMaterials(const std::string &materials, bool isLocked)
{
	const ItemFactory &items = ItemFactory::GetInstance();
	const std::vector<GSProto::AwardUnit> needed = items.CSVStringToAwardUnitList(materials);
	for (std::size_t i = 0; i < mOrderRewards.size(); i++) {
		const auto &item = items.GetItem(i < needed.size() ? needed[i].iId : 0);
		mOrderRewards[i]->GetObject().SetActive(bool(item));
		if (!item)
			continue;
		mOrderRewards[i]->SetDisplay(item->mUIArtID);
		mOrderRewards[i]->SetSize(MaterialSize, MaterialSize);
		const Object &room = *mOrderRewards[i]->GetObject().Find("Room");
		room.Get<Widget>()->SetWidth(MaterialsWidth / needed.size());
		room.Find("Count")->Get<Label>()->SetText(
			isLocked ? "" : ToText(OwnedItems::CountOf(item->mID)) + "/" + ToText(needed[i].iVal));
	}
	if (!needed.empty())
		mRewardGrid->cell.x = MaterialsWidth / needed.size();
	mRewardGrid->LayOut();
}

void FenroOrderItemScript::SetOrderClickState(bool isSelected)
{
	mSelectBgObj->SetActive(isSelected);
}
