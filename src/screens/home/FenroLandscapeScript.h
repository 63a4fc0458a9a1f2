#pragma once

#include "windows/FenroUI.h"

#include <vector>

class Label;
class UITextureInfo;

// A card that explains something about the land: what an element is for, or how sick land is healed. It can show what
// three of an element become when they are combined.
class FenroLandscapeScript : public FenroUI {
public:
	// `id` is an element, or a row of the table "NoticeBox".
	static void Open(int id);

private:
	void Show(int id);

	Ref<Label> mLabelName;
	std::vector<Ref<Label>> mLabelDes;
	Ref<UITextureInfo> mTextureBg;
	Ref<Object> mFenroObj;
	std::vector<Ref<UITextureInfo>> mTextureInfos; // the last one is what the others become

	DESCRIBED(FenroLandscapeScript, FenroUI)
};
