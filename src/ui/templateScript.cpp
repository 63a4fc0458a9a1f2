#include "ui/templateScript.h"

#include "engine/ui/Label.h"
#include "windows/enFuncName.h"

DESCRIBE(templateScript, Open, mText)

void templateScript::Open(const std::string &text)
{
	if (Ref<templateScript> screen = UIRootCacheManager::GetFunc<templateScript>())
		screen->_Open(text);
}

void templateScript::Close()
{
	UIRootCacheManager::Close(enFuncName_Max);
}

void templateScript::_Open(const std::string &text)
{
	mText->SetText(text);
}
