#pragma once

#include "ui/QVBaseCellScript.h"

class Label;
class UITextureInfo;

// A cell for one material in a box that asks for materials: its picture and how many.
class MaterialItemScript : public QVBaseCellScript {
public:
	// Shows "3" or, if `iNeedCount` is above 0, "3/5" with a red 3.
	void SetDisplay(int iItem, int iCurrentCount, int iNeedCount);

private:
	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfo;
	Ref<Label> mLabelContext;

	DESCRIBED(MaterialItemScript, QVBaseCellScript)
};
