#pragma once

#include <string>

class InputField;

// What a player has typed: a name, a signature, a line of a chat.
struct TypedText {
	struct Rule {
		int places;           // how long the text may be: a letter takes one place, an ideograph two
		int whenEmpty = 0;    // the complaint about an empty text; 0: it may be empty
		int whenReserved = 0; // the complaint about a forbidden word; 0: none
	};
	// Reads a field. Cuts off what is too long for the rule, in the result and in the field itself.
	static TypedText Take(InputField &field, const Rule &rule);

	std::string text;
	int complaint = 0; // the number of the message that says what is wrong with `text`; 0: nothing
};
