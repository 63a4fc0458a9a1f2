#pragma once

#include "engine/Web.h"

#include <string>
#include <vector>

// Texts that the start-up document points at: the news, and what happens live.

// Asks for one in the player's language, under the waiting sign; whoever asks takes that away with the answer:
//
//     const WebAnswer news = co_await AskForText(document.news_url);
//     UINetTipsSgl::Hidden();
WebRequest AskForText(const std::string &address);

struct LiveData {
	std::string img; // a picture's address
	std::string url; // where it leads
	std::string t;
};
struct LiveGroupData {
	std::string title;
	std::vector<LiveData> list;
};
struct LiveJosnData {
	std::vector<LiveGroupData> groups;

	// Without groups when the text is no such document.
	static LiveJosnData Read(std::string_view text);
};
