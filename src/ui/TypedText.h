#pragma once

#include <string>

class InputField;

// What a player has typed: a name, a signature, a line of a chat.
struct TypedText {
	struct Rule {
		int places; // letters take one, ideographs two
		int whenEmpty = 0;
		int whenReserved = 0;
	};
	// As much of it as there is room for; the field shows the same from then on.
	static TypedText Take(InputField &field, const Rule &rule);

	std::string text;
	int complaint = 0; // the number of a text that says what is wrong with it; 0 when nothing is
};
