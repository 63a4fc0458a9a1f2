#pragma once

#include "engine/Web.h"

#include <string>
#include <vector>

// Texts that the start-up document points at: the news, and what happens live.

// Asks for such a text in the player's language, and shows the waiting sign, which the caller hides after the answer:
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
