#pragma once

#include "ui/MessageBoxData.h"
#include "windows/FenroUI.h"

#include <vector>

class Grid;
class Label;
namespace GSProto {
struct AwardUnit;
}

// The box that shows which materials are missing, and offers them for diamonds. A tap on a material tells where to find
// it. The box only reports the answer: the caller closes it and takes the diamonds. While the tutorial about orders
// runs, the box leads to where materials are found instead.
class FenroMaterialMessageBoxScript : public FenroUI {
public:
	// The callback gets yes when the player accepts the offer and has the diamonds.
	static void Open(const std::vector<GSProto::AwardUnit> &materialList, const OnEventCallBack &callback);
	static void Close() { UIRootCacheManager::Close<FenroMaterialMessageBoxScript>(); }
	// Returns the place that the tutorial points at; the origin while the box is closed.
	static Vec3 GetOKBtnPosition();

private:
	void SetDisplay(const std::vector<GSProto::AwardUnit> &materialList);
	void OnCheckGuide();
	void OnBtnClick();
	void OnRefuseClick();
	void Answer(enClickType answer);
	void OnFindClick();
	void ShowDiamondStore();

	// Filled in by the template.
	Ref<Grid> mGrid;
	Ref<Label> mLabelDiamond;
	Ref<Object> mFindBtnObj; // shown during the tutorial
	Ref<Object> mNormalBtnObj;
	Ref<Label> mLabelTitle;
	Ref<Label> mLabelDes;

	OnEventCallBack mOnEventCallBack;
	int mNeedDiamond = 0;

	DESCRIBED(FenroMaterialMessageBoxScript, FenroUI)
};
