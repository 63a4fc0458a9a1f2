#include "screens/economy/FenroOrderShopScript.h"

#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "elements/CustomerOrders.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/ElementFactory.h"
#include "model/BagSystem.h"
#include "model/ElementNames.h"
#include "model/ListOrders.h"
#include "model/OwnPlayer.h"
#include "screens/economy/CoinInfoPanel.h"
#include "screens/economy/CoinInfoPanelSgl.h"
#include "screens/economy/FenroOrderItemScript.h"
#include "screens/economy/FenroOrderScript.h"
#include "screens/economy/FenroOrderShopItemScript.h"
#include "ui/InfoShowSgl.h"
#include "ui/QVGridScript.h"
#include "ui/UITabList.h"
#include "ui/UITextureInfo.h"
#include "ui/VornBagItemScript.h"
#include "windows/SampleTipsSgl.h"

#include <algorithm>

DESCRIBE(FenroOrderShopScript, Open, mShopTab, mGrid1, mGrid2, mShopObj, mShopGrid, mTextureInfoShopBg, mLabelDes,
	mLabelName, mItem, mNoMaterailObj, mShopOrderGrid, OnOrderShopItemClick, OnOpenOrderClick, OnGoodsTipCloseClick,
	OnFindClick)

namespace {
// Returns a text such as "Three ovens make a bakery."
std::string HowToBuild(int building)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	for (const auto &part : elements.GetElementItemListByType(elements.KindItem(building).mTypeId))
		if (part->mNextId == building)
			return TextOf(part->mBlockDes);
	return "";
}
}

void FenroOrderShopScript::Open()
{
	if (Ref<FenroOrderShopScript> window = UIRootCacheManager::GetFunc<FenroOrderShopScript>())
		window->Fill();
}

void FenroOrderShopScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_UI_ORDERSHOP_REFRESH, Bind<&FenroOrderShopScript::HandleShopRefreshEvent>(this));
	mShopOrderGrid->onSetCell.Set(Bind<&FenroOrderShopScript::HandleShopOrderSetCell>(this));
	mGrid1->onSetCell.Set(Bind<&FenroOrderShopScript::HandleSetCell>(this));
	mGrid1->onCellClick.Set(Bind<&FenroOrderShopScript::HandleCellClick>(this));
	mGrid2->onSetCell.Set(Bind<&FenroOrderShopScript::HandleSetCell2>(this));
	mGrid2->onCellClick.Set(Bind<&FenroOrderShopScript::HandleMaterialClick>(this));
}

void FenroOrderShopScript::Fill()
{
	const std::vector<int> ids = ElementFactory::GetInstance().ShopOrderIDs();
	if (ids.empty())
		return;
	mElementShopID = ids[0];
	for (const Ref<FenroOrderShopItemScript> &old : Shops())
		DestroyNow(old->GetObject());
	for (int id : ids) {
		const Ref<Object> shop = AddChild(mShopGrid->GetObject(), *mItem);
		shop->SetActive(true);
		shop->Get<FenroOrderShopItemScript>()->SetDisplay(id);
	}
	mShopGrid->LayOut();
	ShowShops();
	mShopTab->SetTabList({FenroOrderShopTab_Shop, FenroOrderShopTab_Goods, FenroOrderShopTab_Material});
	mShopTab->SetDisplay(FenroOrderShopTab_Shop, Bind<&FenroOrderShopScript::OnShopTab1Change>(this));
}

std::vector<Ref<FenroOrderShopItemScript>> FenroOrderShopScript::Shops() const
{
	return mShopGrid->GetObject().GetAllBelow<FenroOrderShopItemScript>();
}

void FenroOrderShopScript::ShowShops()
{
	for (const Ref<FenroOrderShopItemScript> &shop : Shops()) {
		shop->SetDisplay(shop->ElementShopID());
		shop->SetSelectState(shop->ElementShopID() == mElementShopID);
	}
}

void FenroOrderShopScript::SetShopContext()
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const auto &shop = elements.ElementItem(mElementShopID);
	if (!shop)
		return;
	const LocManager &texts = LocManager::GetInstance();
	mLabelDes->SetText(texts.GetText(shop->mBlockDes));
	mLabelName->SetText(texts.GetText(ElementNameLocID(shop->mBlockName)));
	mTextureInfoShopBg->SetDisplay("lock_shop" + ToText(mElementShopID));
	mTextureInfoShopBg->SetSizeByRatio(118, 118);
	mShopOrderItemList = elements.ElementProduceItemList(mElementShopID);
	mShopOrderGrid->SetCount(mShopOrderItemList.size());
}

void FenroOrderShopScript::OnShopTab1Change(UITabListItem &tab, bool isSelected)
{
	tab.mSprite->SetSprite(isSelected ? "side_tab_on" : "side_tab");
	if (isSelected)
		SetDisplay(FenroOrderShopTab(tab.mIndex));
}

void FenroOrderShopScript::SetDisplay(FenroOrderShopTab type)
{
	mShopObj->SetActive(type == FenroOrderShopTab_Shop);
	mGrid1->GetObject().SetActive(type == FenroOrderShopTab_Goods);
	mGrid2->GetObject().SetActive(type == FenroOrderShopTab_Material);
	mNoMaterailObj->SetActive(false);
	if (type == FenroOrderShopTab_Shop)
		return SetShopContext();
	if (type == FenroOrderShopTab_Goods) {
		mElementProduceItemList = ElementFactory::GetInstance().ElementProduceItemList();
		std::ranges::stable_sort(mElementProduceItemList, CompareElementOrder());
		return mGrid1->SetCount(mElementProduceItemList.size());
	}
	mShopItemInfoList.clear();
	if (const Ref<BagSystem> bag = OwnSystem<BagSystem>())
		for (const auto &thing : bag->GetItemInfoList())
			if (const auto &item = ItemFactory::GetInstance().GetItem(thing->mID); item && item->mIsShow != 1)
				mShopItemInfoList.push_back(*thing);
	mNoMaterailObj->SetActive(mShopItemInfoList.empty());
	mGrid2->SetCount(mShopItemInfoList.size());
}

void FenroOrderShopScript::HandleShopOrderSetCell(QVBaseCellScript &cell)
{
	cell.GetObject().Get<FenroOrderItemScript>()->SetDisplay(
		mShopOrderItemList[cell.Index()]->mID, CustomerOrders::FenroOrderState_NoWork);
}

void FenroOrderShopScript::HandleSetCell(QVBaseCellScript &cell)
{
	cell.GetObject().Get<FenroOrderItemScript>()->SetDisplay(
		mElementProduceItemList[cell.Index()]->mID, CustomerOrders::FenroOrderState_NoWork);
}

void FenroOrderShopScript::HandleSetCell2(QVBaseCellScript &cell)
{
	cell.GetObject().Get<VornBagItemScript>()->SetDisPlay(mShopItemInfoList[cell.Index()]);
}

void FenroOrderShopScript::HandleCellClick(QVBaseCellScript &clicked)
{
	for (const Ref<QVBaseCellScript> &cell : mGrid1->Cells())
		cell->GetObject().Get<FenroOrderItemScript>()->SetOrderClickState(cell->Index() == clicked.Index());
	constexpr Vec3 below(0, -60, 0);
	const int shop = mElementProduceItemList[clicked.Index()]->mElementProducer; // where it is made
	const std::string name = TextOf(ElementNameLocID(ElementFactory::GetInstance().KindItem(shop).mBlockName));
	InfoShowSgl::Open(name, clicked.GetObject().ToWorld(below));
	OnGoodsTipCloseClick();
}

void FenroOrderShopScript::HandleMaterialClick(QVBaseCellScript &clicked)
{
	CoinInfoPanelSgl::Open(mShopItemInfoList[clicked.Index()].mID);
}

// An order stays marked as long as the note about it is open.
void FenroOrderShopScript::OnGoodsTipCloseClick()
{
	if (InfoShowSgl::GetOpen())
		return CallLater<&FenroOrderShopScript::OnGoodsTipCloseClick>(0.1f);
	for (const Ref<QVBaseCellScript> &cell : mGrid1->Cells())
		cell->GetObject().Get<FenroOrderItemScript>()->SetOrderClickState(false);
}

void FenroOrderShopScript::OnFindClick()
{
	constexpr int berries = 150; // a row of the table "FunctionOpen"
	CoinInfoPanel::ShowTask(berries);
}

void FenroOrderShopScript::OnOrderShopItemClick(const Ref<Object> &item)
{
	mElementShopID = item->Get<FenroOrderShopItemScript>()->ElementShopID();
	SetShopContext();
	ShowShops();
	OnOpenOrderClick();
}

// Opens the building's current order, as a tap on the building does.
void FenroOrderShopScript::OnOpenOrderClick()
{
	const auto state = CustomerOrders::ShopOrderState(mElementShopID);
	if (!state)
		return;
	if (state->mType == CustomerOrders::FenroOrderState_Finish) {
		const int order = ElementFactory::GetInstance().ElementProduceIByShopItem(state->mCurrentElement);
		FenroOrderScript::Open(order, state->mCurrentElement, 0);
	} else if (const Ref<Object> building = FenroOrderScript::FindBuilding(state->mCurrentElement)) {
		GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_CLICK_BLOCK, building);
	} else if (state->mCurrentElement < 0) {
		SampleTipsSgl::Open(HowToBuild(mElementShopID));
	} else {
		constexpr int NotOpenYet = 1814; // a text: the first customers come later
		SampleTipsSgl::Open(Format(TextOf(NotOpenYet), mLabelName->Text()));
	}
}

void FenroOrderShopScript::HandleShopRefreshEvent(int element)
{
	if (element != 0 && !ElementFactory::GetInstance().isElementShopID(element))
		return;
	SetShopContext();
	ShowShops();
}
