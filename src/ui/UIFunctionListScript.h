#pragma once

#include "engine/Component.h"

// The arrow below a column of buttons. A click moves it up, as if the column were folded away, and the next one back
// down. It does not hide the buttons.
class UIFunctionListScript : public Component {
public:
	void SetBgSize(bool isShort); // sets how far down the arrow lies
	void OnBtnClick();

private:
	Ref<Object> mArrowBtn;
	Ref<Object> mArrowIcon;
	bool isShowFunction = true;
	float mPosition = -379.6f;

	DESCRIBED(UIFunctionListScript, Component)
};
