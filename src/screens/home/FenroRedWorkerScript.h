#pragma once

#include "windows/FenroUI.h"

class Label;
class ProgressBar;
class UITextureInfo;

// Tells how much time a helper still carries. It can shorten works by that (see ReduceProgressTime).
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
