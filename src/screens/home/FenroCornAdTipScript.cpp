#include "screens/home/FenroCornAdTipScript.h"

#include "board/OnScreens.h"
#include "core/GlobalEventManager.h"
#include "garden/ElementFactory.h"
#include "platform/AdManager.h"
#include "screens/home/UINewMap.h"

DESCRIBE(FenroCornAdTipScript, Open, OnAdvertisingClick)

namespace {
constexpr int Corn = 7901;
}

void FenroCornAdTipScript::OnCreated()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_GLOBAL_AD_WATCHED, Bind<&FenroCornAdTipScript::HandleWatchedEvent>(this))
		.SubscribeEvent(EVENT_GLOBAL_AD_CLOSED, Bind<&FenroCornAdTipScript::HandleClosedEvent>(this));
}

void FenroCornAdTipScript::OnAdvertisingClick()
{
	if (!isWatched && !IsClosing())
		AdManager::GetInstance().ShowAd();
}

void FenroCornAdTipScript::HandleWatchedEvent()
{
	isWatched = true;
}

// Called when a video has been closed. If the player has watched it, he gets the element at once, whatever ends this
// window.
void FenroCornAdTipScript::HandleClosedEvent()
{
	if (!std::exchange(isWatched, false))
		return;
	AdManager::GetInstance().ResetAdCD("CornAd");
	ElementFactory::SendElementToMap(Corn, BelowScreens(GetObject().Position()));
	if (const Ref<UINewMap> screen = UINewMap::GetInstanceWithoutCreate())
		screen->CheckCornGiftState();
	CloseUI();
}

void FenroCornAdTipScript::CloseUI()
{
	if (!isWatched)
		FenroUI::CloseUI();
}
