#pragma once

#include "config/AwardList.h"
#include "engine/Math.h"
#include "ui/MessageBoxData.h"
#include "windows/FenroUI.h"

class Label;
class Sprite;
class UITextureInfo;
struct EventArgs_UIPropertyRefresh;

// The note beside the board that appears when a step of an activity is done: tells how many are done, and shows the
// bonus, which the player has already. It closes by itself, or by a tap on its heading.
class FenroActivityRewardScript : public FenroUI {
public:
	// To be called when a counter has changed. If it is the experience of a running activity, and a new step is
	// reached, the note opens. After the end of the activity, FenroActivityScript shows its steps.
	static void TellSteps(const EventArgs_UIPropertyRefresh &change);
	static void OpenTask(int type);
	static void Open(int type);

	// Does nothing before the bonus flies.
	void CloseUI() override;

private:
	void _Open(int type);
	void NotifyUIpRropChanged();

	// Filled in by the template.
	Ref<Sprite> mIconTra;
	Ref<Label> mLabelNum;
	Ref<Label> mLabelProgress;

	bool mIsLast = false;

	DESCRIBED(FenroActivityRewardScript, FenroUI)
};

// The box that offers the next step of an activity that has ended, for diamonds. FenroActivityScript opens and closes
// it.
class FenroActivityRewardMessageBoxScript : public FenroUI {
public:
	static void Open(const Award &award, int diamond, const OnEventCallBack &callBack, int type);
	static void Close() { UIRootCacheManager::Close<FenroActivityRewardMessageBoxScript>(); }

private:
	void OnYesClick() { Answer(enClickType::enType_YES); }
	void OnNoClick() { Answer(enClickType::enType_NO); }
	void Answer(enClickType answer);

	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfo;
	Ref<Label> mLabelNum, mLabelDiamond, mLabelDes;

	OnEventCallBack mCallBack;

	DESCRIBED(FenroActivityRewardMessageBoxScript, FenroUI)
};
