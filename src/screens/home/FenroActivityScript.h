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
	// Opens the window in its turn, for an activity that has ended. The numbers are: the rewards taken, the rewards of
	// the pass taken, and the steps reached.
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
	Ref<Object> mGouObj; // shown when the player has the pass
	Ref<Object> mMapGoBtnObj;
	Ref<Object> mRewardBtnObj;
	Ref<Object> mMapElementObj;
	std::vector<Ref<UITextureInfo>> mTextureInfoMapElements; // below mMapElementObj; the last one only at the festival

	int mType = 0;
	TrackPlace mPlace;
	std::vector<Ref<FenroActivityItemScript>> mFenroActivityItemList;
	bool mIsGetLeftReward = false; // whether the activity has ended
	bool mHasAnswered = false;     // whether the player has bought or refused the next step
	float mHome = 0;               // where the list of steps begins
	bool isMoveFinish = false;     // whether the bar has run to where the player is
	float fOpenExp = 0;            // the experience that the bar shows
	float fAddExpInterval = 1;

	DESCRIBED(FenroActivityScript, FenroUI)
};
