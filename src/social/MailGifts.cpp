#include "social/MailGifts.h"

#include "core/GlobalEventManager.h"
#include "engine/Log.h"
#include "login/ServerEvents.h"
#include "model/Actor.h"
#include "model/ShopFactory.h"
#include "net/Request.h"
#include "records/gs_mail.h"

DESCRIBE(MailGifts)

namespace {
void Ask(const std::string &mail)
{
	SendRequest(GSProto::CMD_MAIL_GET_ATTACHMENT, &GSProto::CSMessage::csMailGetAttachment, {.strMailUUID = mail});
}

std::string Player()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	return profile ? profile->mUUID : "";
}
}

void MailGifts::OnCreated()
{
	PBNetworkWrapper::mRecvEvent.Add(Bind<&MailGifts::OnRecvPackage>(this));
}

void MailGifts::OnDestroyed()
{
	PBNetworkWrapper::mRecvEvent.Remove(Bind<&MailGifts::OnRecvPackage>(this));
}

void MailGifts::Take(const GSProto::MailUnit &mail, Vec3 from)
{
	if (mail.szAttachment.empty() || mUnanswered.contains(mail.strMailUUID))
		return;
	Gift gift{.player = Player(), .from = from};
	for (const auto &award : mail.szAttachment)
		gift.awards.push_back(*award);
	mUnanswered.emplace(mail.strMailUUID, std::move(gift));
	Ask(mail.strMailUUID);
}

void MailGifts::OnRecvPackage(const GSProto::SCMessage &message)
{
	switch (message.iCmd) {
	case GSProto::CMD_RS_AUTH:
		for (auto &[mail, gift] : mUnanswered)
			gift.isLost = true;
		break;
	case GSProto::CMD_QUERY_SEGMENT: // the last answer of every sign-in: the counters are known again
		AskAgain();
		break;
	case GSProto::CMD_MAIL_GET_ATTACHMENT:
		OnAnswer(message.scMailGetAttachment->strMailUUID, message.scMailGetAttachment->iResult == 0);
		break;
	}
}

void MailGifts::AskAgain()
{
	std::erase_if(mUnanswered, [](const auto &entry) { return entry.second.player != Player(); });
	for (auto &[mail, gift] : mUnanswered)
		if (std::exchange(gift.isLost, false)) {
			gift.isAskedAgain = true;
			Ask(mail);
		}
}

void MailGifts::OnAnswer(const std::string &mail, bool isTaken)
{
	auto entry = mUnanswered.extract(mail);
	if (entry.empty())
		return;
	const Gift &gift = entry.mapped();
	if (!isTaken && !gift.isAskedAgain)
		return LogWarning("the server keeps what is in mail " + mail);
	// Refused the second time, the mail is gone: it was the first time that counted, and only its answer was lost.
	if (!isTaken)
		GlobalEventManager::GetInstance().SetEvent(EVENT_MAIL_GETATTACHMENT, EventArgs_Mail_GetAttachment{mail});
	ShopFactory::AddResource(gift.awards, gift.from);
}
