#include "login/UINewVersion.h"

#include "config/LocManager.h"
#include "core/BuildSystemConfig.h"
#include "engine/Device.h"
#include "engine/ui/Label.h"
#include "login/UINewVersionSgl.h"

DESCRIBE(UINewVersion, mTitle, mContent, mButton, OnNewVersionEvent)

void UINewVersion::SetDisplay(const std::string &content, bool bError)
{
	mError = bError;
	const LocManager &texts = LocManager::GetInstance();
	mTitle->SetText(texts.GetText(enLanguage::KEY_GIFT_AD_6_NAME));
	mButton->SetText(texts.GetText(bError ? enLanguage::KEY_RESULT_OK : enLanguage::KEY_SHELL_NAME_4));
	mContent->SetText(content);
}

void UINewVersion::OnNewVersionEvent()
{
	if (mError)
		UINewVersionSgl::PopHidden();
	else
		ThisDevice().OpenAddress(BuildSystemConfig::DOWNLOAD_PAGE);
}
