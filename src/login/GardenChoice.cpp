#include "login/GardenChoice.h"

#include "config/enLanguage.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "login/Announcements.h"
#include "login/GardenKeys.h"
#include "login/LoginManager.h"
#include "login/StartBox.h"
#include "model/ServerEvents.h"
#include "net/Request.h"
#include "records/gs_login.h"
#include "records/gs_shared.h"

#include <algorithm>

DESCRIBE(GardenChoice)

namespace {
// Asks the server whether it knows an account. The answer comes as EVENT_GLOBAL_CMD_QUERY_BINDACCOUNT.
void AskWhetherKnown(const std::string &account)
{
	const GSProto::GameAccount garden{.strUUID = account, .iAccountType = GSProto::enAccountType_Guest};
	SendRequest(GSProto::CMD_QUERY_BINDACCOUNT, &GSProto::CSMessage::queryBindAccount, {.account = garden});
}

bool IsKnown(const EventArgs_BindAccountInfo &event)
{
	return event.mQueryBindAccount && event.mQueryBindAccount->iResult == 0 &&
		   event.mQueryBindAccount->bAccountHaveData;
}

// Opens a garden by its id. Removes the link, since it leads to another garden.
void OpenByKey(const std::string &account, bool isOtherLost)
{
	gardenKeys::Return(account, isOtherLost);
	gardenKeys::Unlink();
	LoginManager::GetInstance().ReturnToLogo();
}
}

void GardenChoice::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_GLOBAL_ON_RS_AUTH_OK, Bind<&GardenChoice::HandleSignIn>(this));
	events.SubscribeEvent(EVENT_GLOBAL_CMD_QUERY_BINDACCOUNT, Bind<&GardenChoice::HandleQueryBindAccountEvent>(this));
}

// A question that is still open belongs to the last sign-in, and is withdrawn: the server may have its files again.
bool GardenChoice::IsRightGarden(const RecordRef<GSProto::CMD_RS_AUTH_SC> &answer)
{
	const bool wasAsked = Announcements::GetInstance().Withdraw(Bind<&GardenChoice::OnChoice>(this));
	const std::string ending = gardenKeys::AwaitedEnd();
	if (!ending.empty() && answer->strUUID == ending) {
		gardenKeys::AwaitEnd("");
		Announcements::GetInstance().Add({.text = startText::AccountIsThere});
	}
	if (!IsElsewhere(*answer)) {
		if (wasAsked)
			LoginManager::GetInstance().GoOn(*answer);
		return !wasAsked;
	}
	mAnswer = answer;
	mKnown.clear();
	mOthers = gardenKeys::Others();
	if (ending == Preferences::GetText(LocalConstKey::UserUUID)) {
		gardenKeys::Forget();
		Ask(startText::AccountHasEnded, startText::NewGarden);
	} else {
		AskForNext();
	}
	return false;
}

// Returns whether the server has answered with another garden than the player's own. When he signs in with another
// linked account, he wants another garden, so only a new one counts.
bool GardenChoice::IsElsewhere(const GSProto::CMD_RS_AUTH_SC &answer) const
{
	const std::string own = Preferences::GetText(LocalConstKey::UserUUID);
	const std::string &signedIn = gardenKeys::signedIn->user;
	const bool isOther = !signedIn.empty() && signedIn != Preferences::GetText(LocalConstKey::SSOUserID);
	return !own.empty() && !answer.strUUID.empty() && answer.strUUID != own && (!isOther || answer.bNewRole);
}

void GardenChoice::ForgetAnswer()
{
	mAnswer = {};
	mOthers.clear();
}

void GardenChoice::AskForNext()
{
	if (std::ranges::find(mOthers, mAnswer->strUUID) != mOthers.end()) {
		mKnown = mAnswer->strUUID;
		return Ask(startText::OnlyFormerKnown, startText::OpenFormer);
	}
	if (mOthers.empty())
		return Ask(startText::GardenUnknown, startText::NewGarden);
	AskWhetherKnown(mOthers.front());
}

void GardenChoice::HandleQueryBindAccountEvent(const EventArgs_BindAccountInfo &event)
{
	if (std::exchange(mIsAskingForFormer, false)) {
		if (IsKnown(event))
			OfferFormer();
	} else if (mAnswer && !mOthers.empty()) {
		const std::string asked = mOthers.front();
		mOthers.erase(mOthers.begin());
		if (!IsKnown(event))
			return AskForNext();
		mKnown = asked;
		mOthers.clear();
		Ask(startText::OnlyFormerKnown, startText::OpenFormer);
	}
}

void GardenChoice::Ask(int text, int right)
{
	mOthers.clear();
	LoginManager::GetInstance().WaitForPlayer();
	Announcements::GetInstance().Add({.text = text,
		.left = enLanguage::KEY_START_QUIT,
		.right = right,
		.answer = Bind<&GardenChoice::OnChoice>(this),
		.holdsRoad = true});
}

// Called with the player's choice. When the connection was lost meanwhile, there is no mAnswer, and the next sign-in
// asks again.
void GardenChoice::OnChoice(enClickType button)
{
	if (button != enClickType::enType_YES)
		return Quit();
	const RecordRef<GSProto::CMD_RS_AUTH_SC> answer = std::exchange(mAnswer, {});
	if (!answer)
		return;
	const std::string own = Preferences::GetText(LocalConstKey::UserUUID);
	if (!mKnown.empty() && mKnown != answer->strUUID)
		return OpenByKey(mKnown, true);
	if (!mKnown.empty())
		gardenKeys::Return(mKnown, true);
	else if (!own.empty())
		gardenKeys::KeepFormer(own);
	LoginManager::GetInstance().GoOn(*answer);
}

void GardenChoice::HandleSignIn()
{
	const std::string former = gardenKeys::Former();
	mIsAskingForFormer = !former.empty() && former != mAskedForFormer;
	if (!mIsAskingForFormer)
		return;
	mAskedForFormer = former;
	AskWhetherKnown(former);
}

void GardenChoice::OfferFormer()
{
	Announcements::GetInstance().Add({.text = startText::FormerIsBack,
		.left = startText::StayHere,
		.right = startText::GoBack,
		.answer = Bind<&GardenChoice::OnFormerChoice>(this)});
}

void GardenChoice::OnFormerChoice(enClickType button)
{
	mAskedForFormer.clear(); // he may leave the same garden again
	if (button == enClickType::enType_YES)
		OpenByKey(gardenKeys::Former(), false);
	else
		gardenKeys::LeaveFormer();
}
