#pragma once

#include "records/gs_message.h"
#include "server/MapDesigns.h"
#include "server/Store.h"

#include <cstdint>
#include <stdexcept>
#include <string_view>
#include <vector>

// A request that gets the protocol's error message in place of an answer, and changes nothing. The client shows the
// code's text to the player; the reason goes to the log.
class Refusal : public std::runtime_error {
public:
	Refusal(GSProto::ErrorCode code, const std::string &reason) : std::runtime_error(reason), code(code) {}

	const GSProto::ErrorCode code;
};

// One request of a client: who asks, what for, and what it gets.
class Request {
public:
	const GSProto::CSMessage &message;
	std::string &account; // of the connection; empty until it has logged in
	const MapDesigns &designs;
	const std::int64_t now; // milliseconds since 1970
	Store &store;
	std::vector<GSProto::SCMessage> answers{}; // in the order of sending
	std::vector<AnyRecord> bodies{};           // what stands in them

	// Begins an answer: request.Answer(&GSProto::SCMessage::scPing).iTimeMilliseconds = request.now;
	template <class Body>
	Body &Answer(RecordRef<Body> GSProto::SCMessage::*field)
	{
		return Push(message.iCmd, field);
	}
	// The same for what the client has not asked for.
	template <class Body>
	Body &Push(int command, RecordRef<Body> GSProto::SCMessage::*field)
	{
		GSProto::SCMessage &answer = answers.emplace_back();
		answer.iCmd = command;
		Body &body = (answer.*field).Make();
		bodies.emplace_back(body);
		return body;
	}

	// What is kept for the account under this name; a new record when there is nothing yet.
	template <class Record>
	Record Load(std::string_view name) const
	{
		return Decode<Record>(store.Read(account, name).value_or(""));
	}
	template <class Record>
	void Save(std::string_view name, const Record &record)
	{
		store.Write(account, name, Encode(record));
	}
};

// Which answers belong to which commands, one list for each field of the game.
struct AnswerRule {
	enum Askers { Players, Everybody }; // Players have logged in

	int command;
	void (*answer)(Request &request); // none: the request is heard, and that is all
	Askers askers = Players;
};
extern const std::vector<AnswerRule> loginAnswers;
extern const std::vector<AnswerRule> boardAnswers;
