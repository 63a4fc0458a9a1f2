#include "ui/HelpInforSgl.h"

#include "engine/ui/Label.h"

DESCRIBE(HelpInforScript, mTitle, mContent, Close)
DESCRIBE(HelpInforSgl)
DESCRIBE(UIHelpScript)
DESCRIBE(UIHelpSgl)

void HelpInforScript::SetDisplay(const std::string &title, const std::string &content)
{
	mTitle->SetText(title);
	mContent->SetText(content);
}

void HelpInforScript::Close()
{
	HelpInforSgl::PopHidden();
}

void HelpInforSgl::Open(const std::string &title, const std::string &content)
{
	if (Ref<HelpInforScript> window = UIWindowSgl::Open())
		window->SetDisplay(title, content);
}

void UIHelpScript::Close()
{
	UIHelpSgl::PopHidden();
}

void UIHelpSgl::Open(const std::string &strTitle, const std::string &strDes)
{
	if (Ref<UIHelpScript> window = UIWindowSgl::Open())
		window->SetDisplay(strTitle, strDes);
}
