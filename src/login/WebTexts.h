#pragma once

#include "engine/Web.h"

#include <string>
#include <vector>

// Texts whose addresses are in the start-up document: the news, and live information.

// Requests such a text in the player's language, and shows the waiting sign, which the caller has to hide after the
// answer:
//
//     const WebAnswer news = co_await AskForText(document.news_url);
//     UINetTipsSgl::Hidden();
WebRequest AskForText(const std::string &address);

struct LiveData {
	std::string img; // the address of a picture
	std::string url; // the address that a click on the picture opens
	std::string t;
};
struct LiveGroupData {
	std::string title;
	std::vector<LiveData> list;
};
struct LiveJosnData {
	std::vector<LiveGroupData> groups;

	// Returns a document without groups when the text is invalid.
	static LiveJosnData Read(std::string_view text);
};
