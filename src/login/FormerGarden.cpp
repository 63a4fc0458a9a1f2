#include "login/FormerGarden.h"

#include "core/GlobalEventManager.h"
#include "login/Announcements.h"
#include "login/GardenKeys.h"
#include "login/LoginManager.h"
#include "login/StartBox.h"
#include "model/ServerEvents.h"
#include "net/Request.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"

DESCRIBE(FormerGarden)

void FormerGarden::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_GLOBAL_ON_RS_AUTH_OK, Bind<&FormerGarden::HandleSignIn>(this));
	events.SubscribeEvent(EVENT_GLOBAL_CMD_QUERY_BINDACCOUNT, Bind<&FormerGarden::HandleQueryBindAccountEvent>(this));
}

void FormerGarden::HandleSignIn()
{
	mIsAsking = !mHasAsked && !gardenKeys::Former().empty();
	if (!mIsAsking)
		return;
	mHasAsked = true;
	const GSProto::GameAccount former{.strUUID = gardenKeys::Former(), .iAccountType = GSProto::enAccountType_Guest};
	SendRequest(GSProto::CMD_QUERY_BINDACCOUNT, &GSProto::CSMessage::queryBindAccount, {.account = former});
}

void FormerGarden::HandleQueryBindAccountEvent(const EventArgs_BindAccountInfo &event)
{
	if (!std::exchange(mIsAsking, false) || !event.mQueryBindAccount || event.mQueryBindAccount->iResult != 0 ||
		!event.mQueryBindAccount->bAccountHaveData)
		return;
	Announcements::GetInstance().Add({.text = startText::FormerIsBack,
		.left = startText::StayHere,
		.right = startText::GoBack,
		.answer = Bind<&FormerGarden::OnChoice>(this)});
}

void FormerGarden::OnChoice(enClickType button)
{
	if (button != enClickType::enType_YES)
		return gardenKeys::LeaveFormer();
	gardenKeys::OpenFormer();
	LoginManager::GetInstance().ReturnToLogo();
}
