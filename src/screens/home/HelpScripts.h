#pragma once

#include "records/gs_shared.h"
#include "windows/FenroUI.h"
#include "windows/UIWindowSgl.h"

#include <vector>

class Grid;
class Label;
class UIRichText;
class UITextureInfo;

// Windows that explain one thing each.

// Explains that five elements that are combined at once become two.
class FenroNoticeSuperFenroScript : public FenroUI {
public:
	static void Open() { UIRootCacheManager::GetFunc<FenroNoticeSuperFenroScript>(); }

	DESCRIBED(FenroNoticeSuperFenroScript, FenroUI)
};

// Tells the player that he has too little of one of the island's currencies.
class FenroNoSpecialGoldTipScript : public FenroUI {
public:
	static void Open(const GSProto::AwardUnit &missing);

private:
	// Filled in by the template.
	Ref<Label> mLabelTitle;
	Ref<Label> mLabelContent;
	Ref<Grid> mGrid;

	DESCRIBED(FenroNoSpecialGoldTipScript, FenroUI)
};

// Explains the crystal that combines with everything: shows what lies on the board before and after. The text is a row
// of "NoticeBox".
class FenroUniversalCrystalHelpScript : public FenroUI {
public:
	static void Open(int iNoticeID);

private:
	void SetDisplay(int notice);

	// Filled in by the template.
	Ref<UIRichText> mRichLabelDes;
	Ref<UITextureInfo> mTextureCystal;
	std::vector<Ref<UITextureInfo>> mTextureBeforeElments, mTextureAfterElements;

	DESCRIBED(FenroUniversalCrystalHelpScript, FenroUI)
};

// Explains a park that grows with its points: how it looks before and after, and what it gives on the way.
class FenroVideoGamesCityHelpScript : public FenroUI {
public:
	static void Open(int iBlockID); // a row of "ParkRewards"

private:
	void SetDisplay(int block);

	// Filled in by the template.
	Ref<UITextureInfo> mLeftTexturesInfo;
	Ref<UITextureInfo> mRightTextureInfo;
	Ref<Object> mItem; // the cell of a reward
	Ref<Grid> mGrid;

	DESCRIBED(FenroVideoGamesCityHelpScript, FenroUI)
};

// Asks before something is cleared away. Nothing opens it.
class TuvoClearBlockScript : public Component {
	void OnCloseClick();

	DESCRIBED(TuvoClearBlockScript, Component)
};

class TuvoClearBlockSgl : public UIWindowSgl<TuvoClearBlockSgl, TuvoClearBlockScript> {
	DESCRIBED(TuvoClearBlockSgl, WindowOpener)
};
