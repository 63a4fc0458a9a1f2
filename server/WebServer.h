#pragma once

#include "server/GameData.h"

#include <optional>
#include <string>
#include <string_view>

// What the game reads from the web when it starts: which servers there are, and the news; and the pages that it opens
// in the player's browser. WebDoor brings the questions.
class WebServer {
public:
	struct Question {
		std::string address;
		std::string language; // the first that the browser asks for: "zh"
		std::optional<std::string> form;
	};
	struct Answer {
		std::string type; // as the web names it
		std::string text;
	};

	explicit WebServer(const GameData &data) : mData(data) {}

	// Where the game finds its servers.
	void NamePorts(int gamePort, int webPort);
	Answer AnswerTo(const Question &question) const;

private:
	std::string Words(std::string_view address, const std::string &language) const;
	std::string AnswerForm(std::string_view address, const std::string &form) const;

	const GameData &mData;
	std::string mStartDocument;
};
