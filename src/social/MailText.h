#pragma once

#include <string>

namespace GSProto {
struct MailUnit;
}

// What a mail says, in the player's language. The server sends the number of a template (the table "Mail") and the
// values to fill in; only letters of the makers (1000) and notices about new versions (2000) bring their own words.
struct MailText {
	std::string title;
	std::string body;

	static MailText Of(const GSProto::MailUnit &mail);
	// Only the title, for the list.
	static std::string TitleOf(const GSProto::MailUnit &mail);
	// Whether the mail tells the player that his game is too old.
	static bool AsksForUpdate(const GSProto::MailUnit &mail);
};
