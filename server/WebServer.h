#pragma once

#include "server/GameData.h"

#include <optional>
#include <string>
#include <string_view>

// Answers the web requests that WebDoor receives: for the start-up document, which says where the game servers are, for
// the news, and for the pages that the game opens in the player's browser.
class WebServer {
public:
	struct Question {
		std::string address;
		std::string language; // the first that the browser asks for: "zh"
		std::optional<std::string> form;
	};
	struct Answer {
		std::string type; // the content type, such as "text/html"
		std::string text;
	};

	explicit WebServer(const GameData &data) : mData(data) {}

	// Sets the ports that the start-up document names.
	void NamePorts(int gamePort, int webPort);
	Answer AnswerTo(const Question &question) const;

private:
	std::string Words(std::string_view address, const std::string &language) const;
	std::string AnswerForm(std::string_view address, const std::string &form) const;

	const GameData &mData;
	std::string mStartDocument;
};
