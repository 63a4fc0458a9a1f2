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

// The order of a building: what the customer wants, the materials that it takes and those that the player has, how long
// the work takes, and the reward. One button moves the order on: begin, finish at once, collect.
class FenroOrderScript : public FenroUI {
public:
	// `iShopElement` is the element that the building is now, `fTime` the seconds that it still works.
	static void Open(int iOrderID, int iShopElement, float fTime);
	static void Close();
	// Returns the building's block; null when the building has become another element meanwhile.
	static Ref<Object> FindBuilding(int element);
	// Returns the place that the tutorial points at; the origin while the window is closed.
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
	Ref<Label> mLabelDes; // the price for finishing at once
	Ref<Sprite> mDiamond; // beside that price
	Ref<Label> mLabelBtn;
	Ref<Object> mSpriteBtn2; // the button that finishes the order at once
	Ref<Grid> mMaterialGrid;
	Ref<Grid> mRewardGrid;
	Ref<Label> mLabelName;

	State fenroOrderState = CustomerOrders::FenroOrderState_NoWork;
	int iCurOrder = 0;
	int mShopElementID = 0;
	int mNeedCostDiamond = 0; // the price for finishing at once
	int mAskedDiamonds = 0;   // the price when the player was asked: he never pays more
	OrderCost mCost;          // the cost of the materials
	double fEndTime = 0;      // when the work ends, in seconds by the server's clock
	bool isCountdown = false;
	bool isClickBlock = false; // whether to collect the goods once the window has closed

	DESCRIBED(FenroOrderScript, FenroUI)
};
