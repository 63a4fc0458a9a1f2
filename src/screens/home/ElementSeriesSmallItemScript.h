#pragma once

#include "ui/QVBaseCellScript.h"

class Label;
class UITextureInfo;

// An element of a chain, with an arrow to the next one: in the book of elements and wherever a chain is shown. Elements
// that the player has never had are covered. In the book, a chest stands on each new one, and a tap opens it.
class ElementSeriesSmallItemScript : public QVBaseCellScript {
public:
	// A shop is shown by its sign, a picture of its own.
	void SetDisplay(int iElementID, bool isShowArrow, bool isShop = false);
	void ShowArrow(bool isShown);
	void UpdateData();

	int ElementID() const { return mElementID; }
	bool IsNewElement() const { return mIsNewElement; }
	void SetAlpha(float alpha);
	// Show or hide a child of the cell, if its template has that.
	void SetTipState(bool isShown);
	void SetSelectState(bool isShown);

private:
	void OnItemClick();
	void OnUnLockClick();
	void ShowName(const std::string &name);
	void OpenChest();
	void PlayAnimationFinish() { UpdateData(); }

	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfo;
	Ref<Object> mArrowObj;
	Ref<Object> mLockObj;
	Ref<Object> mUnLockObj; // the chest; only cells of the book have one
	// If the template has them: the name, which may contain a picture, and the points that the element brings to a
	// landscape.
	Ref<Label> mLabelName, mLabelUnitNum, mLabelScore;
	Ref<UITextureInfo> mTextureInfoUnit;

	int mElementID = 0;
	bool mIsLock = true;
	bool mIsNewElement = false;

	DESCRIBED(ElementSeriesSmallItemScript, QVBaseCellScript)
};
