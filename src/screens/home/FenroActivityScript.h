#pragma once

#include "model/ActivityTrack.h"
#include "ui/MessageBoxData.h"
#include "windows/FenroUI.h"

#include <vector>

class FenroActivityItemScript;
class Label;
class ProductPrice;
class ProgressBar;
class ScrollView;
class Sprite;
class UITextureInfo;
struct EventArgs_Buy_Product_Finish;

// The track of a timed activity: its steps with their rewards, how far the player has come, and the pass, which adds a
// second reward to each step. After the activity has ended, the window opens by itself and gives the rewards that the
// player has not taken yet. Later, when he has played for a while, it offers him the next step for diamonds.
class FenroActivityScript : public FenroUI {
public:
	static void Open(int type);
	// For an activity that has ended: how many of its rewards were taken, how many of those that the pass brings, and
	// how many steps were reached.
	static void OpenTask(int type, int awardNum, int vipAwardNum, int ableAwardNum);
	// Whether the player has reached a step and not taken its reward.
	static bool QueryFenroActivityRedState(int type);

	void CloseUI() override;

protected:
	void OnCreated() override;

private:
	struct Claim;

	void Build(int type, const TrackPlace &place);
	void SetDisplay();
	void ShowSteps(int exp);
	int Exp() const;
	void MoveRed();
	void MoveRedFinish();
	void TimeUpdate();

	Claim Collect() const;
	void Take();
	void Finish(bool isTaken);
	int PriceOfNextStep() const;
	void OfferNextStep();
	void HandleBuyCallBack(enClickType answer);
	void HandleGiveUpBuyCallBack(enClickType answer);
	void RemoveDiamondSuccess();
	void EndLeftReward();

	void OnRewardClick();
	void OnHelpClick();
	void OnBuyVIPClick();
	void OnMapPlayClick();
	void HandleBuyProductEvent(const EventArgs_Buy_Product_Finish &bought);

	// Filled in by the template.
	Ref<Object> mCell;
	Ref<Object> mGrid;
	Ref<ScrollView> mScrollView;
	Ref<Sprite> mTotalProgress;
	Ref<ProgressBar> mProgress;
	Ref<Label> mLabelTitle, mLabelDes, mLabelLeftTime, mLabelRemainTime, mLabelExp;
	Ref<ProductPrice> mLabelVipCost;
	Ref<Object> mBuyVipBtnObj;
	Ref<Object> mGouObj; // the player has the pass
	Ref<Object> mMapGoBtnObj;
	Ref<Object> mRewardBtnObj;
	Ref<Object> mMapElementObj;
	std::vector<Ref<UITextureInfo>> mTextureInfoMapElements; // below that; the last one only at the festival

	int mType = 0;
	TrackPlace mPlace;
	std::vector<Ref<FenroActivityItemScript>> mFenroActivityItemList;
	bool mIsGetLeftReward = false; // the activity has ended
	bool mHasAnswered = false;     // the player has bought the next step, or does without it
	float mHome = 0;               // where the list of steps begins
	bool isMoveFinish = false;     // the bar has run to where the player is
	float fOpenExp = 0;            // what the bar shows
	float fAddExpInterval = 1;

	DESCRIBED(FenroActivityScript, FenroUI)
};
