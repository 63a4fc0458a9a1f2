#pragma once

#include "windows/UIWindowSgl.h"

#include <string>

class Label;

// A text that stays until the player closes it, in place of the screen below.
class UINormalTips : public Component {
public:
	void SetDisplay(const std::string &content);
	void OnbackEvent();

private:
	Ref<Label> mContent; // filled in by the template

	DESCRIBED(UINormalTips, Component)
};

// A line of text that belongs to a screen and shows when it has something to say.
class UITips : public Component {
public:
	void ShowTips(const std::string &strContent);
	void OnCloseEvent();

private:
	Ref<Label> mContent; // filled in by the template

	DESCRIBED(UITips, Component)
};

// Opens the text that stays: UINormalTipsSgl::Open(text).
class UINormalTipsSgl : public UIWindowSgl<UINormalTipsSgl, UINormalTips> {
public:
	static void Open(const std::string &context);

	DESCRIBED(UINormalTipsSgl, WindowOpener)
};
