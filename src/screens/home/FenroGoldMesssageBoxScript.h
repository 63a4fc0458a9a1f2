#pragma once

#include "ui/MessageBoxData.h"
#include "windows/FenroUI.h"

class Label;

// The box that offers missing gold for diamonds. It only reports the answer: the caller closes it and takes the
// diamonds.
class FenroGoldMesssageBoxScript : public FenroUI {
public:
	// The callback gets yes when the player accepts the offer and has the diamonds.
	static void Open(int num, const OnEventCallBack &callback);
	static void Close() { UIRootCacheManager::Close<FenroGoldMesssageBoxScript>(); }

private:
	void SetDisplay(int num);
	void OnBtnClick();
	void OnRefuseClick();
	void Answer(enClickType answer);
	void ShowDiamondStore();

	Ref<Label> mLabelTitle;
	Ref<Label> mLabelDes;
	Ref<Label> mLabelNum;
	Ref<Label> mLabelDiamond;
	OnEventCallBack mOnEventCallBack;
	int mNeedDiamond = 0;

	DESCRIBED(FenroGoldMesssageBoxScript, FenroUI)
};
