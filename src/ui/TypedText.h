#pragma once

#include <string>

class InputField;

// What a player has typed: a name, a signature, a line of a chat.
struct TypedText {
	struct Rule {
		int places;           // letters take one, ideographs two
		int whenEmpty = 0;    // the complaint about an empty text; 0: it may be empty
		int whenReserved = 0; // the complaint about a forbidden word; 0: none
	};
	// Takes as much of the text as the rule has room for, and shortens the field to that.
	static TypedText Take(InputField &field, const Rule &rule);

	std::string text;
	int complaint = 0; // the number of a text that says what is wrong with it; 0 when nothing is
};
