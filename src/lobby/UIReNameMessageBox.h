#pragma once

#include "windows/UIWindowSgl.h"

class InputField;
class Label;

// The player chooses a name: the first one, or another.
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
