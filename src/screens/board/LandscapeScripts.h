#pragma once

#include "screens/board/RestingScript.h"

#include <vector>

class ActorAI;
class Grid;
class ProgressBar;
class UITextureInfo;
struct EventArgs_Block_Devour;

// The windows about a landscape, which grows by what it eats (see DevourBlock).

// The window of a landscape: shows how far the landscape has grown, what the next level brings, and how long it still
// rests after a harvest.
class FenroLandscapeLevelScript : public RestingScript {
public:
	// Nothing opens for a block that has no levels.
	static void Open(int blockId, int seconds, const OnEventCallBack &speedUp);

protected:
	void OnTimeOver() override;

private:
	void OnHelpClick();
	void OnRewardClick();
	void OnFindClick(); // shows what the landscape eats, on the board
	void OnVideoGamesCityClick();

	// Filled in by the template.
	Ref<Grid> mGrid;
	Ref<Object> mCell;
	Ref<Object> mReadyingObj;
	Ref<Object> mBusinessObj;

	int mBlockID = 0;

	DESCRIBED(FenroLandscapeLevelScript, RestingScript)
};

// A row of the list of levels: what the level gives, with a tick when it is reached.
class FenroLandscapeRewardItemScript : public Component {
public:
	void SetDisplay(const std::string &awards, int level, bool isGot);

private:
	Ref<Label> mLabelLevel;
	Ref<Grid> mGrid;
	Ref<Object> mCell;
	Ref<Object> mGetAwardUnitObj;

	DESCRIBED(FenroLandscapeRewardItemScript, Component)
};
class FenroLandscapeRewardScript : public FenroUI {
public:
	static void Open(int blockId);

private:
	std::vector<Ref<FenroLandscapeRewardItemScript>> mItems;

	DESCRIBED(FenroLandscapeRewardScript, FenroUI)
};

// The banner of a new level. The elements that the level gives are on the map at once, in a bubble that appears when
// the banner closes.
class FenroLandscapeUpgradeScript : public FenroUI {
public:
	static void Open(const EventArgs_Block_Devour &meal);

private:
	void Add(const std::vector<GSProto::AwardUnit> &awards);
	void ShowCells();
	void AnimationFinish() { mIsAnimationFinish = true; }
	void ReceiveReward();

	// Filled in by the template.
	Ref<Grid> mGrid;
	Ref<Object> mCell;

	std::vector<GSProto::AwardUnit> mAwardUnitList;
	bool mIsAnimationFinish = false;
	Ref<ActorAI> mBubble;

	DESCRIBED(FenroLandscapeUpgradeScript, FenroUI)
};

// The help about a landscape: shows what it eats, and the chain that this food belongs to.
class FenroLandscapeHelpScript : public FenroUI {
public:
	static void Open(int blockId);

protected:
	void SetDisplay(int blockId);

private:
	void ShowChain(int element);

	// Filled in by the template.
	std::vector<Ref<UITextureInfo>> mLeftTextureInfos;
	Ref<UITextureInfo> mRightTexture;
	Ref<Label> mLabelLevel;
	Ref<ProgressBar> mProgressValue;
	Ref<Grid> mGrid;
	Ref<Object> mItem;

	DESCRIBED(FenroLandscapeHelpScript, FenroUI)
};
// The help that opens when the first landscape is being built.
class FenroFirstLandscapeHelpScript : public FenroLandscapeHelpScript {
public:
	static void Open(int blockId);

	DESCRIBED(FenroFirstLandscapeHelpScript, FenroLandscapeHelpScript)
};

// The window with a postcard that has been found on the island.
class FenroLandscapeDecorationTipScript : public FenroUI {
public:
	static void Open(int noticeId);

private:
	Ref<Label> mLabelTitle;
	std::vector<Ref<Label>> mLabelDes;
	Ref<UITextureInfo> mTextureInfoBg;
	Ref<UITextureInfo> mTextureInfo;
	Ref<UITextureInfo> mTextureInfo2;
	Ref<UITextureInfo> mTextureInfo3;

	DESCRIBED(FenroLandscapeDecorationTipScript, FenroUI)
};
