#pragma once

#include "login/UINewVersion.h"
#include "windows/UIWindowSgl.h"

// Opens the window about a new version.
class UINewVersionSgl : public UIWindowSgl<UINewVersionSgl, UINewVersion> {
public:
	static void Open(const std::string &content, bool bError);

	DESCRIBED(UINewVersionSgl, WindowOpener)
};
