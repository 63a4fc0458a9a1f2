#pragma once

#include "engine/Component.h"

#include <string>

class Label;

// Tells the player that this version cannot be used any more, and opens the page with the new one.
class UINewVersion : public Component {
public:
	// With `bError`, the window only shows a text, and its button closes it.
	void SetDisplay(const std::string &content, bool bError);
	void OnNewVersionEvent();
	bool IsError() const { return mError; }

private:
	// Filled in by the template.
	Ref<Label> mTitle;
	Ref<Label> mContent;
	Ref<Label> mButton;

	bool mError = true;

	DESCRIBED(UINewVersion, Component)
};
