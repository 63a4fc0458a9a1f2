#pragma once

#include "engine/Component.h"

// The arrow that folds a column of doors away and brings it back.
class UIFunctionListScript : public Component {
public:
	void SetBgSize(bool isShort); // how far down the arrow lies
	void OnBtnClick();

private:
	Ref<Object> mArrowBtn;
	Ref<Object> mArrowIcon;
	bool isShowFunction = true;
	float mPosition = -379.6f;

	DESCRIBED(UIFunctionListScript, Component)
};
