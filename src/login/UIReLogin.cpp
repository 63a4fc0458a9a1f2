#include "login/UIReLogin.h"

#include "config/TextOf.h"
#include "engine/ui/Label.h"
#include "login/LoginManager.h"

DESCRIBE(UIReLogin, mContent, OnReLoginEvent)

void UIReLogin::OnStart()
{
	mContent->SetText(TextOf(enLanguage::KEY_DISCONECT_TIPS));
}

void UIReLogin::OnReLoginEvent()
{
	LoginManager::GetInstance().ReConnect();
}
