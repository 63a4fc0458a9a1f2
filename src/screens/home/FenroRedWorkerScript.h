#pragma once

#include "windows/FenroUI.h"

class Label;
class ProgressBar;
class UITextureInfo;

// The window about a helper who carries time, by which he can shorten work (see ReduceProgressTime): tells how much of
// it he has left.
class FenroRedWorkerScript : public FenroUI {
public:
	// Both in seconds.
	static void Open(int iTime, int iTotalTime);

private:
	void SetDisplay(int time, int totalTime);

	Ref<Label> mLabelName;
	Ref<UITextureInfo> mTextureInfo;
	Ref<Label> mLabelDes;
	Ref<Label> mLabelTime;
	Ref<ProgressBar> mProgressTime;

	DESCRIBED(FenroRedWorkerScript, FenroUI)
};
