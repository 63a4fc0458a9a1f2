#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Math.h"
#include "records/gs_shared.h"

#include <map>
#include <string>

namespace GSProto {
struct MailUnit;
struct SCMessage;
}

// What the player takes out of mails. The server says whether it may be taken, and each present is given once: also
// when its button is pressed twice, the window is closed before the answer, or the answer is lost with the connection.
class MailGifts : public QVMonoSignleton<MailGifts> {
public:
	// Its icons will fly from a place on the screen. EVENT_MAIL_GETATTACHMENT tells that the mail is gone.
	void Take(const GSProto::MailUnit &mail, Vec3 from);

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	void OnRecvPackage(const GSProto::SCMessage &message);
	void OnAnswer(const std::string &mail, bool isTaken);
	void AskAgain();

	struct Gift {
		std::string player;
		std::vector<GSProto::AwardUnit> awards;
		Vec3 from{0};
		bool isLost = false; // asked for before the last sign-in
		bool isAskedAgain = false;
	};
	std::map<std::string, Gift> mUnanswered; // by mail

	DESCRIBED(MailGifts, Component)
};
