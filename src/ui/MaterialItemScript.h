#pragma once

#include "ui/QVBaseCellScript.h"

class Label;
class UITextureInfo;

// A material in the boxes that ask for some: its picture and how many.
class MaterialItemScript : public QVBaseCellScript {
public:
	// "3", or "3/5" when some number is needed.
	void SetDisplay(int iItem, int iCurrentCount, int iNeedCount);

private:
	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfo;
	Ref<Label> mLabelContext;

	DESCRIBED(MaterialItemScript, QVBaseCellScript)
};
