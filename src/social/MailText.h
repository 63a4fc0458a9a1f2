#pragma once

#include <string>

namespace GSProto {
struct MailUnit;
}

// The title and text of a mail, in the player's language. The server sends the number of a template (the table "Mail")
// and the values to fill in; only letters from the makers (1000) and notices about new versions (2000) have their own
// texts.
struct MailText {
	std::string title;
	std::string body;

	static MailText Of(const GSProto::MailUnit &mail);
	// Returns only the title, for the list.
	static std::string TitleOf(const GSProto::MailUnit &mail);
	// Returns whether the mail tells the player that his version is too old.
	static bool AsksForUpdate(const GSProto::MailUnit &mail);
};
