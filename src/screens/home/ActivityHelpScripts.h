#pragma once

#include "windows/FenroUI.h"

class Label;
class UITextureInfo;

// Explains an activity, or how something on the other maps is done, with up to three pictures. The text and the
// pictures are a row of the table "NoticeBox".
class FenroActivityHelpScript : public FenroUI {
public:
	static void Open(int iNoticeID);
	// Opens the help about a timed activity.
	static void OpenFor(int activity);

protected:
	void SetDisplay(int notice);

private:
	// Filled in by the template. The last three may be missing.
	Ref<Label> mLabelName;
	Ref<Label> mLabelDes;
	Ref<UITextureInfo> mTextureInfoBg;
	Ref<UITextureInfo> mTextureInfoLeft, mTextureInfoMiddle, mTextureInfoRight;

	DESCRIBED(FenroActivityHelpScript, FenroUI)
};

// The help about the last of the festivals.
class FenroActivityHelp2Script : public FenroActivityHelpScript {
public:
	static void Open(int iNoticeID);

	DESCRIBED(FenroActivityHelp2Script, FenroActivityHelpScript)
};
