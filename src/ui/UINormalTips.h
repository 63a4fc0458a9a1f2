#pragma once

#include "windows/UIWindowSgl.h"

#include <string>

class Label;

// A window with a text that stays until the player closes it. Meanwhile the screen below is hidden.
class UINormalTips : public Component {
public:
	void SetDisplay(const std::string &content);
	void OnbackEvent();

private:
	Ref<Label> mContent; // filled in by the template

	DESCRIBED(UINormalTips, Component)
};

// A line of text on a screen, which is hidden until there is something to say.
class UITips : public Component {
public:
	void ShowTips(const std::string &strContent);
	void OnCloseEvent();

private:
	Ref<Label> mContent; // filled in by the template

	DESCRIBED(UITips, Component)
};

// Opens a text that stays until the player closes it: UINormalTipsSgl::Open(text).
class UINormalTipsSgl : public UIWindowSgl<UINormalTipsSgl, UINormalTips> {
public:
	static void Open(const std::string &context);

	DESCRIBED(UINormalTipsSgl, WindowOpener)
};
