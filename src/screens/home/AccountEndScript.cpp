#include "screens/home/AccountEndScript.h"

#include "config/LocManager.h"
#include "core/LocalConstKey.h"
#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/Preferences.h"
#include "engine/ui/Label.h"
#include "login/GardenKeys.h"
#include "login/LoginManager.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_login.h"
#include "windows/UINetTipsSgl.h"

DESCRIBE(AccountEndScript, OnUrlClick)

namespace {
constexpr float LongestFarewell = 10; // seconds
}

void AccountEndScript::OnDestroyed()
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&AccountEndScript::OnReceive>(this));
}

// Stays open until the server has answered: otherwise the player could go on in a garden without an account.
void AccountEndScript::CloseUI()
{
	if (!IsCallPending<&AccountEndScript::GiveUp>())
		FenroUI::CloseUI();
}

void AccountEndScript::AskForTheEnd()
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&AccountEndScript::OnReceive>(this));
	PBNetworkWrapper::mRecvEvent.Add(Bind<&AccountEndScript::OnReceive>(this));
	UINetTipsSgl::Show();
	gardenKeys::AwaitEnd(Preferences::GetText(LocalConstKey::UserUUID));
	LoginManager::SendDelAccountRequest();
	CancelCalls<&AccountEndScript::GiveUp>();
	CallLater<&AccountEndScript::GiveUp>(LongestFarewell);
}

void AccountEndScript::OnReceive(const GSProto::SCMessage &message)
{
	if (message.iCmd != GSProto::CMD_RS_DELACCOUNT)
		return;
	// Without its key the garden could never be opened again, so it stays until the server says that the garden is
	// gone.
	if (!message.scRsDelaccount || message.scRsDelaccount->iResult != GSProto::enCommonResult_OK) {
		gardenKeys::AwaitEnd("");
		return End(false);
	}
	gardenKeys::Forget();
	LoginManager::Logout();
	End(true);
}

// No answer has come, so the account may still exist or not. The next sign-in tells (see GardenChoice).
void AccountEndScript::GiveUp()
{
	LoginManager::GetInstance().ReturnToLogo();
}

void AccountEndScript::End(bool hasEnded)
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&AccountEndScript::OnReceive>(this));
	CancelCalls<&AccountEndScript::GiveUp>();
	UINetTipsSgl::Hidden();
	OnAccountEnd(hasEnded);
}

void AccountEndScript::OnUrlClick(const Ref<Object> &label)
{
	const Ref<Label> text = label ? label->GetBelow<Label>() : nullptr;
	if (const std::string *link = text ? text->TouchedLink() : nullptr)
		OpenPage(*link);
}

void AccountEndScript::OpenPage(const std::string &address)
{
	ThisDevice().OpenAddress(address + "?lang=" + LocManager::GetInstance().GetCurLangStr());
}
