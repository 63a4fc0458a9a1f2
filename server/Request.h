#pragma once

#include "records/gs_message.h"
#include "server/GameData.h"
#include "server/Store.h"

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string_view>
#include <vector>

// Thrown when a request is to get the protocol's error message in place of an answer, and to change nothing. The client
// shows the player the text that belongs to the code; the reason goes to the log.
class Refusal : public std::runtime_error {
public:
	Refusal(GSProto::ErrorCode code, const std::string &reason) : std::runtime_error(reason), code(code) {}

	const GSProto::ErrorCode code;
};

// Returns those fields of a stored record, still encoded, that this server does not know. A later version has written
// them, and may run again.
std::string LaterFields(const RecordInfo &info, std::string_view stored);

// One request of a client: who asks, what for, and what it gets.
class Request {
public:
	const GSProto::CSMessage &message;
	std::string &account; // the connection's account; empty until the player has logged in
	const GameData &data;
	const std::int64_t now; // milliseconds since 1970
	Store &store;
	std::vector<GSProto::SCMessage> answers{}; // in the order of sending
	std::vector<AnyRecord> bodies{};           // the record in each answer
	// Returns whether somebody is playing on this account now. Null: nobody is.
	std::function<bool(const std::string &)> isHere{};
	// Messages for other players, by account. Each is sent if its player is connected.
	std::vector<std::pair<std::string, GSProto::SCMessage>> toOthers{};
	// Returns whether one more new player can begin now. Null: everybody can.
	std::function<bool()> mayBegin{};

	// Begins an answer: request.Answer(&GSProto::SCMessage::scPing).iTimeMilliseconds = request.now;
	template <class Body>
	Body &Answer(RecordRef<Body> GSProto::SCMessage::*field)
	{
		return Push(message.iCmd, field);
	}
	// Begins a message that the client has not asked for.
	template <class Body>
	Body &Push(int command, RecordRef<Body> GSProto::SCMessage::*field)
	{
		GSProto::SCMessage &answer = answers.emplace_back();
		answer.iCmd = command;
		Body &body = (answer.*field).Make();
		bodies.emplace_back(body);
		return body;
	}

	// Loads what is stored for the account. There is one record of each type, or several that differ by name. Returns
	// an empty record when nothing is stored yet.
	template <class Record>
	Record Load(std::string_view name = "") const
	{
		return Decode<Record>(store.Read(account, NameOf<Record>(name)).value_or(""));
	}
	template <class Record>
	void Save(const Record &record, std::string_view name = "")
	{
		const std::string place = NameOf<Record>(name);
		const std::string before = store.Read(account, place).value_or("");
		store.Write(account, place, Encode(record) + LaterFields(Record::Info(), before));
	}

	// Returns today's number: whole days since 1970, in the server's time zone. Much begins anew with each day.
	int Today() const { return DayOf(now / 1000); }
	int DayOf(std::int64_t seconds) const;

private:
	template <class Record>
	static std::string NameOf(std::string_view name)
	{
		return std::string(Record::Info().name).append(name.empty() ? "" : " ").append(name);
	}
};

// Returns the time zone of the server at this moment, in whole hours ahead of UTC, as the protocol has it.
int TimeZone(std::int64_t seconds);

// A command, and the function that answers it. Each file *Answers.cpp has a list of these rules.
struct AnswerRule {
	enum Askers { Players, Everybody }; // who may ask: only players who have logged in, or everybody

	int command;
	void (*answer)(Request &request); // null: the request is accepted, and gets no answer
	Askers askers = Players;
};
extern const std::vector<AnswerRule> loginAnswers;
extern const std::vector<AnswerRule> bindingAnswers;
extern const std::vector<AnswerRule> boardAnswers;
extern const std::vector<AnswerRule> shopAnswers;
extern const std::vector<AnswerRule> mainTaskAnswers;
extern const std::vector<AnswerRule> taskAnswers;
extern const std::vector<AnswerRule> rewardAnswers;
extern const std::vector<AnswerRule> mailAnswers;
extern const std::vector<AnswerRule> peopleAnswers;
