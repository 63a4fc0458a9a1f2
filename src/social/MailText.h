#pragma once

#include <string>

namespace GSProto {
struct MailUnit;
}

// What a mail says, in the player's language. The server sends the number of a template (the table "Mail") and what it
// leaves open; only letters of the makers (1000) and notices about new versions (2000) bring their own words.
struct MailText {
	std::string title;
	std::string body;

	static MailText Of(const GSProto::MailUnit &mail);
	// In the list, where the body is not needed.
	static std::string TitleOf(const GSProto::MailUnit &mail);
	// A notice for those whose game is too old.
	static bool AsksForUpdate(const GSProto::MailUnit &mail);
};
