#include "screens/economy/FenroOrderScript.h"

#include "board/BlockProgress.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/CommonTexts.h"
#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "core/GlobalEventManager.h"
#include "core/ServerClock.h"
#include "elements/CustomerOrders.h"
#include "elements/ElementOperation.h"
#include "elements/OpenOrderMenuAfterClick.h"
#include "engine/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/BoardCounters.h"
#include "garden/rules/Search.h"
#include "model/BagSystem.h"
#include "model/ElementNames.h"
#include "model/OwnPlayer.h"
#include "model/OwnedItems.h"
#include "screens/economy/CoinInfoPanelSgl.h"
#include "screens/economy/FenroMaterialMessageBoxScript.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "ui/InfoShowSgl.h"
#include "ui/PriceOnButton.h"
#include "ui/TraMoveTween.h"
#include "ui/UIMessageBoxSgl.h"
#include "ui/UITextureInfo.h"
#include "windows/SampleTipsSgl.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(FenroOrderScript, Open, mTargetItem, mMaterialTextures, mMaterialLabels, mMoves, mRewardItems, mRewardLabels,
	mTextureRoleInfo, mLabelTime, mLabelDes, mDiamond, mLabelBtn, mSpriteBtn2, mMaterialGrid, mRewardGrid, mLabelName,
	OnBtnClick, OnMaterialClick, OnRewardClick, OnBack)

namespace {
constexpr int LastLevelWithoutOrders = 3;
constexpr float MaterialFlightTime = 1;

// Numbers of texts.
constexpr int Begin = 520, CollectIt = 522, PayDiamonds = 2705;

double ServerSeconds()
{
	return ServerClock::GetServerTimeMs() * 0.001;
}

CustomerOrders::FenroOrderState StateOf(int order, const QVGame::ElementItem &shop, float seconds)
{
	if (shop.mOrderMenu == OpenOrderMenuAfterClick::Waiting)
		return CustomerOrders::isEnoughOrderMaterials(order) ? CustomerOrders::FenroOrderState_Ready
															 : CustomerOrders::FenroOrderState_NoWork;
	return shop.mOrderMenu == OpenOrderMenuAfterClick::Cooking && seconds > 0 ? CustomerOrders::FenroOrderState_Cooking
																			  : CustomerOrders::FenroOrderState_Finish;
}

Ref<Object> SlotOf(const Ref<UITextureInfo> &picture)
{
	return picture->GetObject().Parent();
}
}

Ref<Object> FenroOrderScript::FindBuilding(int element)
{
	const Board *board = TheBoard();
	const PieceId piece = board ? FindOpen(*board, element) : 0;
	return piece ? TileMapEditorManager::instance->Elements()->BlockOf(piece) : nullptr;
}

void FenroOrderScript::Open(int iOrderID, int iShopElement, float fTime)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (profile && profile->mPlayerLevel <= LastLevelWithoutOrders &&
		GuideManager::GetInstance().mCurrentGuide < enGuide_GuideMakeOrder)
		return;
	const ElementFactory &elements = ElementFactory::GetInstance();
	const auto &shop = elements.ElementItem(iShopElement);
	const Ref<FenroOrderScript> window = shop ? UIRootCacheManager::GetFunc<FenroOrderScript>() : nullptr;
	if (!window)
		return;
	window->fEndTime = ServerSeconds() + fTime;
	const State state = StateOf(iOrderID, *shop, fTime);
	const int order =
		state == CustomerOrders::FenroOrderState_Cooking ? elements.ElementProduceIByShopItem(iShopElement) : iOrderID;
	window->SetDisplay(order, state, iShopElement);
	window->CallLater<&FenroOrderScript::OnCheckGuide>(0.866f);
}

void FenroOrderScript::Close()
{
	if (const Ref<FenroOrderScript> window = UIRootCacheManager::GetFuncNoCreate<FenroOrderScript>())
		window->CancelAllCalls(); // no finger comes any more
	UIRootCacheManager::Close(enFuncName_FenroOrder);
	GuidePanelSgl::ClearCurrentGuideObj();
}

Vec3 FenroOrderScript::GetMakeBtnPosition()
{
	const Ref<FenroOrderScript> window = UIRootCacheManager::GetFuncNoCreate<FenroOrderScript>();
	return window ? window->mLabelBtn->GetObject().Position() : Vec3(0);
}

void FenroOrderScript::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_START_ORDER, Bind<&FenroOrderScript::HandleStartOrderEvent>(this));
	events.SubscribeEvent(
		EVENT_FINISH_ORDER_IMMEDIATELY, Bind<&FenroOrderScript::HandleFinishOrderImmediatelyEvent>(this));
}

// Shows how the materials fly into the goods. The building then reopens this window (OpenOrderMenuAfterClick).
void FenroOrderScript::HandleStartOrderEvent(const EventArgs_StartOrder &start)
{
	const auto &order = ElementFactory::GetInstance().ElementProduceItem(iCurOrder);
	if (!order || start.blockId_new != order->mCookingElement)
		return;
	for (std::size_t i = 0; i < mMoves.size(); i++) {
		if (!SlotOf(mMaterialTextures[i])->IsActive())
			continue;
		Object &icon = mMoves[i]->GetObject();
		icon.SetLocalScale(Vec3(1)); // its last flight has shrunk it to nothing
		TraMoveTween::GenerateCurveMoveTask(icon, Bind<&FenroOrderScript::AnimationFinish>(this), true,
			mMaterialTextures[i]->GetObject().Position(), MaterialFlightTime, 0, mTargetItem->GetObject().Position(),
			-1);
	}
}

void FenroOrderScript::AnimationFinish(Object &icon)
{
	icon.SetActive(false);
}

void FenroOrderScript::HandleFinishOrderImmediatelyEvent(const EventArgs_FinishOrderImmediately &finish)
{
	const auto &order = ElementFactory::GetInstance().ElementProduceItem(iCurOrder);
	if (order && finish.blockId == order->mCookingElement)
		SetDisplay(iCurOrder, CustomerOrders::FenroOrderState_Finish, order->mFinishElement);
}

void FenroOrderScript::OnBack()
{
	Close();
	GuideManager::GetInstance().GuideJumpStep(enGuide_GuideMakeOrder, 2);
}

// To collect the goods, the game taps the building for the player.
void FenroOrderScript::OnCloseAnimation()
{
	const Ref<Object> block = isClickBlock ? FindBuilding(mShopElementID) : nullptr;
	FenroUI::OnCloseAnimation();
	if (block)
		GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_CLICK_BLOCK, block);
}

void FenroOrderScript::OnCheckGuide()
{
	GuideManager::GetInstance().GuideJumpStep(enGuide_GuideMakeOrder, 3);
}

void FenroOrderScript::SetDisplay(int iOrderID, State type, int iShopElementID)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	iCurOrder = iOrderID;
	fenroOrderState = type;
	mShopElementID = iShopElementID;
	isCountdown = false;
	mNeedCostDiamond = 0;
	mCost = {};
	mTargetItem->SetDisplay(iOrderID);
	mLabelName->SetText(TextOf(ElementNameLocID(elements.KindItem(iOrderID).mBlockName)));
	if (const auto &order = elements.ElementProduceItem(iOrderID)) {
		if (const auto customer = CustomerOrders::CustomerOrder(order->mElementProducer))
			mTextureRoleInfo->SetDisplay(customer->strOrderCustomer);
		ShowMaterials(*order);
		ShowState(*order);
	}
	ShowRewards();
}

// Tells where a material can be found.
void FenroOrderScript::OnMaterialClick(const Ref<Object> &slot)
{
	const auto &order = ElementFactory::GetInstance().ElementProduceItem(iCurOrder);
	const auto picture = std::ranges::find(mMaterialTextures, slot, SlotOf);
	if (!order || picture == mMaterialTextures.end() ||
		GuideManager::GetInstance().mCurrentGuide == enGuide_GuideMakeOrder)
		return;
	const auto materials = ItemFactory::GetInstance().CSVStringToAwardUnitList(order->mNeedMaterial);
	CoinInfoPanelSgl::Open(materials.at(picture - mMaterialTextures.begin()).iId);
}

void FenroOrderScript::OnRewardClick(const Ref<Object> &slot)
{
	const auto picture = std::ranges::find(mRewardItems, slot, SlotOf);
	if (picture == mRewardItems.end())
		return;
	const int element = PayOf(iCurOrder).at(picture - mRewardItems.begin()).iId;
	constexpr Vec3 below(0, -72, 0);
	InfoShowSgl::Open(
		TextOf(ElementNameLocID(ElementFactory::GetInstance().KindItem(element).mBlockName)), slot->ToWorld(below));
}

void FenroOrderScript::ShowMaterials(const QVGame::ElementProduceItem &order)
{
	const ItemFactory &items = ItemFactory::GetInstance();
	const std::vector<GSProto::AwardUnit> materials = items.CSVStringToAwardUnitList(order.mNeedMaterial);
	const bool isWaiting = fenroOrderState == CustomerOrders::FenroOrderState_NoWork ||
						   fenroOrderState == CustomerOrders::FenroOrderState_Ready;
	mCost = CostOf(order);
	for (std::size_t i = 0; i < mMaterialTextures.size(); i++) {
		SlotOf(mMaterialTextures[i])->SetActive(i < materials.size());
		if (i >= materials.size())
			continue;
		const int needed = materials[i].iVal, owned = OwnedItems::CountOf(materials[i].iId);
		if (const auto &item = items.GetItem(materials[i].iId)) {
			mMaterialTextures[i]->SetDisplay(item->mUIArtID);
			mMoves[i]->SetDisplay(item->mUIArtID);
		}
		mMaterialTextures[i]->GetObject().Get<Widget>()->SetAlpha(isWaiting ? 1 : 0.5f);
		mMaterialLabels[i]->GetObject().SetActive(isWaiting);
		mMaterialLabels[i]->SetText(
			Format("[{0}]{1}[-][ae4a19]/{2}[-]", owned < needed ? "ff0000" : "1FA900", owned, needed));
	}
	mMaterialGrid->LayOut();
}

void FenroOrderScript::ShowRewards()
{
	const Deal::Awards pay = PayOf(iCurOrder);
	if (pay.empty())
		return;
	for (std::size_t i = 0; i < mRewardItems.size(); i++) {
		SlotOf(mRewardItems[i])->SetActive(i < pay.size());
		if (i >= pay.size())
			continue;
		mRewardItems[i]->SetDisplay(pay[i].iId);
		mRewardLabels[i]->SetText(pay[i].iVal > 1 ? "x" + ToText(pay[i].iVal) : "");
	}
	mRewardGrid->LayOut();
}

void FenroOrderScript::ShowState(const QVGame::ElementProduceItem &order)
{
	const bool isCooking = fenroOrderState == CustomerOrders::FenroOrderState_Cooking;
	const bool isFinished = fenroOrderState == CustomerOrders::FenroOrderState_Finish;
	const Ref<Object> button = mLabelBtn->GetObject().Parent();
	button->SetActive(!isCooking);
	mSpriteBtn2->SetActive(isCooking);
	button->Get<Sprite>()->SetSprite(isFinished ? "anniu3" : "Buy(anniu)");
	mLabelBtn->SetText(TextOf(isFinished ? CollectIt : Begin));
	mLabelTime->SetText(
		isFinished ? "--:--:--" : timeTexts::HHMMSS(int(ElementOperation::BuildingTime(order.mCookTime))));
	isCountdown = isCooking;
	if (isCooking)
		TimeCountdown();
}

void FenroOrderScript::OnFrame()
{
	if (isCountdown)
		TimeCountdown();
}

void FenroOrderScript::TimeCountdown()
{
	const double left = fEndTime - ServerSeconds();
	if (left <= 0) {
		const auto &order = ElementFactory::GetInstance().ElementProduceItem(iCurOrder);
		return SetDisplay(
			iCurOrder, CustomerOrders::FenroOrderState_Finish, order ? order->mFinishElement : mShopElementID);
	}
	mLabelTime->SetText(timeTexts::HHMMSS(std::max(1, int(left)))); // 0 would give an empty text
	mNeedCostDiamond = left > BlockProgress::FreeTime ? PlayerFactory::GetInstance().TimeToDiamond(int(left)) : 0;
	ShowPrice(*mDiamond, *mLabelDes, mNeedCostDiamond);
}

void FenroOrderScript::OnBtnClick()
{
	switch (fenroOrderState) {
	case CustomerOrders::FenroOrderState_NoWork:
	case CustomerOrders::FenroOrderState_Ready:
		return Make();
	case CustomerOrders::FenroOrderState_Cooking:
		return SpeedUp();
	case CustomerOrders::FenroOrderState_Finish:
		return Collect();
	}
}

// Begins the order. If materials are missing, offers them for diamonds first, unless one of them has no price.
void FenroOrderScript::Make()
{
	if (BagSystem::IsUnsold(mCost.missing))
		return;
	if (!mCost.missing.empty())
		FenroMaterialMessageBoxScript::Open(mCost.missing, Bind<&FenroOrderScript::HandlMessageBoxCallback>(this));
	else if (ElementFactory::GetInstance().ElementProduceItem(iCurOrder))
		BeginOrder(iCurOrder, mCost);
}

void FenroOrderScript::HandlMessageBoxCallback(enClickType answer)
{
	FenroMaterialMessageBoxScript::Close();
	const bool isWaiting = fenroOrderState == CustomerOrders::FenroOrderState_NoWork ||
						   fenroOrderState == CustomerOrders::FenroOrderState_Ready;
	if (answer == enClickType::enType_YES && isWaiting &&
		BoardCounters::GetInstance().Get(eP_Diamond) >= mCost.diamonds)
		BeginOrder(iCurOrder, mCost);
}

void FenroOrderScript::SpeedUp()
{
	if (mNeedCostDiamond == 0)
		return SpeedUpOrder(iCurOrder, 0);
	mAskedDiamonds = mNeedCostDiamond;
	UIMessageBoxSgl::Open({.mTitle = TextOf(CommonText::Notice),
							  .mContent = Format(TextOf(PayDiamonds), mNeedCostDiamond),
							  .mLeftBtnDes = TextOf(CommonText::No),
							  .mRightBtnDes = TextOf(CommonText::Yes)},
		Bind<&FenroOrderScript::HandlCostDiamondMessageBoxCallback>(this));
}

// Finishes the order for diamonds if the player agrees. It may have become ready while he was thinking.
void FenroOrderScript::HandlCostDiamondMessageBoxCallback(enClickType answer)
{
	UIMessageBoxSgl::PopHidden();
	if (answer != enClickType::enType_YES || fenroOrderState != CustomerOrders::FenroOrderState_Cooking)
		return;
	const int price = std::min(mNeedCostDiamond, mAskedDiamonds);
	if (BoardCounters::GetInstance().Get(eP_Diamond) >= price)
		return SpeedUpOrder(iCurOrder, price);
	SampleTipsSgl::Open(TextOf(enLanguage::KEY_STR_750));
	OpenWindow(enFuncName_FenroBuyDiamond);
}

void FenroOrderScript::Collect()
{
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_LINGQU);
	isClickBlock = true;
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	if (const Ref<Object> block = FindBuilding(mShopElementID))
		events.SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, block);
	events.SetEvent(EVENT_UI_ORDERSHOP_REFRESH, 0);
	UIRootCacheManager::Close(enFuncName_FenroOrderShop);
	Close();
}
