#pragma once

#include "elements/CustomerOrders.h"
#include "elements/OrderDeals.h"
#include "ui/MessageBoxData.h"
#include "windows/FenroUI.h"

class Grid;
class Label;
class Sprite;
class UITextureInfo;
struct EventArgs_FinishOrderImmediately;
struct EventArgs_StartOrder;

// The order of a building: what the customer wants, what it takes and what of that is there, how long it is made, and
// what is in it for the player. One button moves it on: begin, be ready at once, collect.
class FenroOrderScript : public FenroUI {
public:
	// For the element as which the building stands on the board, with the seconds that it still works.
	static void Open(int iOrderID, int iShopElement, float fTime);
	static void Close();
	// The block that is this element of a building; none when the building is another one now.
	static Ref<Object> FindBuilding(int element);
	// The tutorial points there. Nothing while the window is closed.
	static Vec3 GetMakeBtnPosition();

	void OnCloseAnimation() override;

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	using State = CustomerOrders::FenroOrderState;

	void SetDisplay(int iOrderID, State type, int iShopElementID);
	void ShowMaterials(const QVGame::ElementProduceItem &order);
	void ShowRewards();
	void ShowState(const QVGame::ElementProduceItem &order);
	void TimeCountdown();
	void HandleStartOrderEvent(const EventArgs_StartOrder &start);
	void HandleFinishOrderImmediatelyEvent(const EventArgs_FinishOrderImmediately &finish);
	void OnCheckGuide();

	void OnBack();
	void OnBtnClick();
	void OnMaterialClick(const Ref<Object> &slot);
	void OnRewardClick(const Ref<Object> &slot);
	void Make();
	void SpeedUp();
	void Collect();
	void HandlCostDiamondMessageBoxCallback(enClickType answer);
	void HandlMessageBoxCallback(enClickType answer);
	void AnimationFinish(Object &icon);

	// Filled in by the template: a slot, its text and an icon that can fly for each material, and a slot with its text
	// for each kind of pay. A slot is the object right above its picture.
	Ref<UITextureInfo> mTargetItem;
	std::vector<Ref<UITextureInfo>> mMaterialTextures;
	std::vector<Ref<Label>> mMaterialLabels;
	std::vector<Ref<UITextureInfo>> mMoves;
	std::vector<Ref<UITextureInfo>> mRewardItems;
	std::vector<Ref<Label>> mRewardLabels;
	Ref<UITextureInfo> mTextureRoleInfo;
	Ref<Label> mLabelTime;
	Ref<Label> mLabelDes; // the price of being ready at once
	Ref<Sprite> mDiamond; // beside it
	Ref<Label> mLabelBtn;
	Ref<Object> mSpriteBtn2; // for being ready at once
	Ref<Grid> mMaterialGrid;
	Ref<Grid> mRewardGrid;
	Ref<Label> mLabelName;

	State fenroOrderState = CustomerOrders::FenroOrderState_NoWork;
	int iCurOrder = 0;
	int mShopElementID = 0;
	int mNeedCostDiamond = 0; // for being ready at once
	int mAskedDiamonds = 0;   // when the player was asked; it never becomes more
	OrderCost mCost;          // of the materials
	double fEndTime = 0;      // of the work, by the server's clock, in seconds
	bool isCountdown = false;
	bool isClickBlock = false; // to be collected once the window has closed

	DESCRIBED(FenroOrderScript, FenroUI)
};
