#include "records/gs_mail.h"
#include "records/gs_shared.h"
#include "server/Account.h"
#include "server/LastReward.h"

#include <algorithm>

// Answers to requests about the player's mailbox. A mail that he has read is deleted when its time is over, unless it
// holds a present; any mail is deleted when he wants it, or when he takes what is attached.

namespace {
using Mails = GSProto::CMD_MAIL_LIST_SC;

constexpr int Week = 7 * 24 * 3600; // seconds

// Returns for how many seconds a mail is still kept. In the store, iRemaindSec is the whole time from its sending on.
std::int64_t LeftOf(const GSProto::MailUnit &mail, const Request &request)
{
	return mail.iSendSec + mail.iRemaindSec - request.now / 1000;
}

// A mail whose time has ended before the player saw it waits for him, and is then kept for another week: he may have
// been away for long. A present waits until he takes it: the mailbox opens the first mail by itself.
Mails LoadMails(const Request &request)
{
	auto mails = request.Load<Mails>();
	for (auto &mail : mails.mailList)
		if ((!mail->bHaveRead || !mail->szAttachment.empty()) && LeftOf(*mail, request) <= 0)
			mail->iRemaindSec = std::int32_t(request.now / 1000 - mail->iSendSec + Week);
	std::erase_if(mails.mailList, [&](const auto &mail) { return LeftOf(*mail, request) <= 0; });
	return mails;
}

void ListMails(Request &request)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scMailList);
	answer = LoadMails(request);
	for (auto &mail : answer.mailList)
		mail->iRemaindSec = std::int32_t(LeftOf(*mail, request));
}

void DeleteMails(Request &request)
{
	auto mails = LoadMails(request);
	for (const std::string &id : request.message.csMailDelete->mailList)
		std::erase_if(mails.mailList, [&](const auto &mail) { return mail->strMailUUID == id; });
	request.Save(mails);
	request.Answer(&GSProto::SCMessage::scMailDelete).mailList = request.message.csMailDelete->mailList;
}

// Gives the player what is attached to a mail. Only items for the bag are added here: the client places elements, adds
// to its counters, and asks for the diamonds.
void TakeAttachment(Request &request)
{
	const std::string &id = request.message.csMailGetAttachment->strMailUUID;
	auto mails = LoadMails(request);
	auto &answer = request.Answer(&GSProto::SCMessage::scMailGetAttachment);
	answer.strMailUUID = id;
	auto mail = std::ranges::find_if(mails.mailList, [&](const auto &mail) { return mail->strMailUUID == id; });
	if (mail == mails.mailList.end() || (*mail)->szAttachment.empty()) {
		if (RepeatReward(request))
			return;
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	answer.szAwardList = (*mail)->szAttachment;
	KeepReward(request);
	mails.mailList.erase(mail);
	request.Save(mails);
	auto assets = CurrentAssets(request);
	bool hasBagItems = false;
	for (const auto &award : answer.szAwardList)
		if (award->iType == GSProto::enAwardType_Item && BelongsInBag(award->iId)) {
			AddToBag(assets, award->iId, award->iVal);
			hasBagItems = true;
		}
	if (hasBagItems)
		PushAssets(request, assets);
}

void ReadMail(Request &request)
{
	auto mails = LoadMails(request);
	for (auto &mail : mails.mailList)
		if (mail->strMailUUID == request.message.csReadMail->strMailUUID)
			mail->bHaveRead = true;
	request.Save(mails);
}

void NoticeMails(Request &request)
{
	auto mails = LoadMails(request);
	request.Answer(&GSProto::SCMessage::scMailNotice).bNeedNotice = std::ranges::any_of(
		mails.mailList, [](const auto &mail) { return !mail->bHaveRead || !mail->szAttachment.empty(); });
}
}

const std::vector<AnswerRule> mailAnswers = {
	{GSProto::CMD_MAIL_LIST, ListMails},
	{GSProto::CMD_MAIL_DELETE, DeleteMails},
	{GSProto::CMD_MAIL_GET_ATTACHMENT, TakeAttachment},
	{GSProto::CMD_MAIL_READ, ReadMail},
	{GSProto::CMD_MAIL_RED_NOTICE, NoticeMails},
};
