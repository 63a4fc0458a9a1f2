#pragma once

#include "engine/Component.h"
#include "windows/UIWindowSgl.h"

#include <string>

class Label;

// A window with a title and a text.
class HelpInforScript : public Component {
public:
	void SetDisplay(const std::string &title, const std::string &content);
	virtual void Close();

private:
	// Filled in by the template.
	Ref<Label> mTitle;
	Ref<Label> mContent;

	DESCRIBED(HelpInforScript, Component)
};

// Opens an explanation of how something is played. The texts stand in the table "HelpInfor".
class HelpInforSgl : public UIWindowSgl<HelpInforSgl, HelpInforScript> {
public:
	static void Open(const std::string &title, const std::string &content);

	DESCRIBED(HelpInforSgl, WindowOpener)
};

class UIHelpScript : public HelpInforScript {
public:
	void Close() override;

	DESCRIBED(UIHelpScript, HelpInforScript)
};

// Opens an explanation in a small box, for a word or two about something on the screen.
class UIHelpSgl : public UIWindowSgl<UIHelpSgl, UIHelpScript> {
public:
	static void Open(const std::string &strTitle, const std::string &strDes);

	DESCRIBED(UIHelpSgl, WindowOpener)
};
