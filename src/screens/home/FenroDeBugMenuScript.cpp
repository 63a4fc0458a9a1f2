#include "screens/home/FenroDeBugMenuScript.h"

#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Object.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "engine/services/Ads.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "login/GardenKeys.h"
#include "login/LoginManager.h"
#include "model/OwnPlayer.h"
#include "tutorial/GuideManager.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(FenroDeBugMenuScript, Open, mUIObj, OnUIShowClick, OnShowMediationDebuggerClick, OnResetAccountClick)

namespace {
// Outlines of the words, in a darker tone of the button.
constexpr Color GreenLine{44 / 255.f, 119 / 255.f, 18 / 255.f}, RedLine{105 / 255.f, 30 / 255.f, 30 / 255.f};
}

void FenroDeBugMenuScript::Open()
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroDeBugMenuScript>())
		window->SetBtnShow();
}

void FenroDeBugMenuScript::SetBtnShow()
{
	const bool isShown = Preferences::GetInt(LocalConstKey::UIShow) == 0;
	mUIObj->Find("Sprite")->Get<Sprite>()->SetSprite(isShown ? "Buy(anniu)" : "anniu1");
	Label &words = *mUIObj->Find("Label")->Get<Label>();
	words.SetText(isShown ? "UI:Open" : "UI:Close");
	words.outlineColor = isShown ? GreenLine : RedLine;
}

void FenroDeBugMenuScript::OnUIShowClick()
{
	const bool isShown = Preferences::GetInt(LocalConstKey::UIShow) != 0;
	Preferences::SetInt(LocalConstKey::UIShow, !isShown);
	SetBtnShow();
	if (const Ref<Object> screen = FindObject("UILoginRoot/Panel"))
		screen->Find("Container")->SetActive(isShown);
}

void FenroDeBugMenuScript::OnShowMediationDebuggerClick()
{
	Service<Ads>().ShowDebugger();
	SampleTipsSgl::Open("ShowMediationDebugger Click");
}

void FenroDeBugMenuScript::OnResetAccountClick()
{
	LoginManager &login = LoginManager::GetInstance();
	gardenKeys::Forget();
	login.StopPingTick();
	LoginManager::Logout();
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		profile->mGuideStep = 0;
	GuideManager::GetInstance().Clear();
	UIRootCacheManager::DoClear();
	GlobalEventManager::GetInstance().SetEvent(EVENT_LOGIN_OTHER_ACCOUNT);
	login.ReturnToLogo();
}
