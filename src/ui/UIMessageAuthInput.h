#pragma once

#include "ui/ChoiceBoxScript.h"
#include "windows/UIWindowSgl.h"

class InputField;
class Sprite;

// A message box that asks for a text. The left button accepts what was typed.
class UIMessageAuthInputScript : public ChoiceBoxScript {
public:
	const std::string &Text() const;

	void OnLeftBtnEvent() override { Answer(enClickType::enType_YES); }
	void OnRightBtnEvent() override { Answer(enClickType::enType_NO); }
	void OnCloseEvent() override;

protected:
	void ShowBody(const MessageBoxData &data) override;

private:
	// Filled in by the template.
	Ref<InputField> mContent;
	Ref<Sprite> mTipIcon;

	DESCRIBED(UIMessageAuthInputScript, ChoiceBoxScript)
};

// The callback reads what was typed from GetOpen()->Text(), and closes the box with PopHidden.
class UIMessageAuthInput : public UIWindowSgl<UIMessageAuthInput, UIMessageAuthInputScript> {
public:
	static void Open(const MessageBoxData &data, OnEventCallBack callback);

	DESCRIBED(UIMessageAuthInput, WindowOpener)
};
