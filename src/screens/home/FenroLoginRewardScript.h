#pragma once

#include "records/gs_progress.h"
#include "windows/FenroUI.h"

#include <vector>

class Label;
class RotationTween;
class Sprite;
class UITextureInfo;

// A cell for one of the first days: shows its present, and whether the player has taken it.
class FenroLoginRewardItemScript : public Component {
public:
	void SetDisplay(int day, bool isReceived, bool isCurrent, bool isReached);

private:
	// Filled in by the template.
	Ref<Object> mReceiveBtnObj;
	Ref<Sprite> mSpriteBg;
	Ref<Object> mReceivedObj;
	Ref<Label> mLabelDay;
	Ref<Object> mEffectObj;
	Ref<RotationTween> mTweenRotation; // turns the picture
	Ref<UITextureInfo> mTextureIcon;
	Ref<Label> mLabelValue;

	DESCRIBED(FenroLoginRewardItemScript, Component)
};

// The window with a present for each of the first days on which the player comes. A claim also gives him those of
// earlier days that he has not taken yet.
class FenroLoginRewardScript : public FenroUI {
public:
	using Days = RecordRef<GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC>;
	// Opens the window when the player has just arrived, else when he pauses (WindowTurn::OnArrival). If it is open
	// already, it shows the new data at once.
	static void OpenTask(const Days &data);
	static void Open(const Days &data);

	// Returns the days whose presents a claim would give now; `days` is how many days there are.
	static std::vector<int> DueDays(const GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC &data, int days);
	// Whether a claim is pending. When it has ended, the server is asked what is due by then.
	static bool IsClaiming();

private:
	void Show();
	void OnLoginRewardClick();
	void OnRewardDesClick(const Ref<Object> &day);

	std::vector<Ref<FenroLoginRewardItemScript>> mFenroLoginRewardItems; // filled in by the template
	Days mData;

	DESCRIBED(FenroLoginRewardScript, FenroUI)
};
