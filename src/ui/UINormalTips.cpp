#include "ui/UINormalTips.h"

#include "engine/ui/Label.h"

DESCRIBE(UINormalTips, mContent, OnbackEvent)
DESCRIBE(UINormalTipsSgl)
DESCRIBE(UITips, mContent, OnCloseEvent)

void UINormalTips::SetDisplay(const std::string &content)
{
	mContent->SetText(content);
}

void UINormalTips::OnbackEvent()
{
	UINormalTipsSgl::PopHidden();
}

void UINormalTipsSgl::Open(const std::string &context)
{
	if (Ref<UINormalTips> window = UIWindowSgl::Open())
		window->SetDisplay(context);
}

void UITips::ShowTips(const std::string &strContent)
{
	GetObject().SetActive(true);
	mContent->SetText(strContent);
}

void UITips::OnCloseEvent()
{
	GetObject().SetActive(false);
}
