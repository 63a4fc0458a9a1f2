#pragma once

#include "ui/QVBaseCellScript.h"

class UITextureInfo;

// An element of a chain, with an arrow to the next one: in the book of elements and wherever a chain is shown. What the
// player has never had is under a cover. The book's chests with awards are still to come.
class ElementSeriesSmallItemScript : public QVBaseCellScript {
public:
	void SetDisplay(int iElementID, bool isShowArrow);
	void UpdateData();

private:
	void OnItemClick();

	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfo;
	Ref<Object> mArrowObj;
	Ref<Object> mLockObj;

	int mElementID = 0;
	bool mIsLock = true;

	DESCRIBED(ElementSeriesSmallItemScript, QVBaseCellScript)
};
