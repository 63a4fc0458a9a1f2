#pragma once

#include "windows/FenroUI.h"

class Label;

// An empty window to begin a new one with: copy this class and content/ui/template.txt. See docs/windows.md.
class templateScript : public FenroUI {
public:
	static void Open(const std::string &text);
	static void Close();

private:
	void _Open(const std::string &text);

	Ref<Label> mText; // filled in by the template

	DESCRIBED(templateScript, FenroUI)
};
