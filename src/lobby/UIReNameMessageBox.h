#pragma once

#include "windows/UIWindowSgl.h"

class InputField;
class Label;

// A box in which the player chooses his first name (`bIsCreate`) or another one.
class UIReNameMessageBox : public Component {
public:
	void Open(bool bIsCreate);

private:
	void OnOkEvent();
	void OnCancel();
	void Warn(int text);
	void HideNotice();
	void SendName(const std::string &name);

	// Filled in by the template.
	Ref<InputField> mInput;
	Ref<Label> mNotice;

	bool mIsCreate = true;

	DESCRIBED(UIReNameMessageBox, Component)
};

class UIReNameMessageBoxSgl : public UIWindowSgl<UIReNameMessageBoxSgl, UIReNameMessageBox> {
public:
	static void Open(bool bIsCreate);

	DESCRIBED(UIReNameMessageBoxSgl, WindowOpener)
};
