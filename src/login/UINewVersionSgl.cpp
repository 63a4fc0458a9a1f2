#include "login/UINewVersionSgl.h"

DESCRIBE(UINewVersionSgl)

void UINewVersionSgl::Open(const std::string &content, bool bError)
{
	if (Ref<UINewVersion> window = UIWindowSgl::Open())
		window->SetDisplay(content, bError);
}
