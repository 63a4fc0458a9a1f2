#pragma once

#include "records/gs_message.h"
#include "server/GameData.h"
#include "server/Store.h"

#include <cstdint>
#include <functional>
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

// The fields of a stored record that this server does not know: a later version has written them, and may come back.
std::string LaterFields(const RecordInfo &info, std::string_view stored);

// One request of a client: who asks, what for, and what it gets.
class Request {
public:
	const GSProto::CSMessage &message;
	std::string &account; // of the connection; empty until it has logged in
	const GameData &data;
	const std::int64_t now; // milliseconds since 1970
	Store &store;
	std::vector<GSProto::SCMessage> answers{}; // in the order of sending
	std::vector<AnyRecord> bodies{};           // the record in each answer
	// Other accounts: whether somebody plays there now, and what is sent to him because of this request.
	std::function<bool(const std::string &)> isHere{};
	std::vector<std::pair<std::string, GSProto::SCMessage>> toOthers{};
	// Whether one more new player can begin now. Without it everybody can.
	std::function<bool()> mayBegin{};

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

	// What is kept for the account, by the record's kind and, where there are several, a name. A new record when there
	// is nothing yet.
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

	// Whole days since 1970, in the server's time zone: much begins anew with each.
	int Today() const { return DayOf(now / 1000); }
	int DayOf(std::int64_t seconds) const;

private:
	template <class Record>
	static std::string NameOf(std::string_view name)
	{
		return std::string(Record::Info().name).append(name.empty() ? "" : " ").append(name);
	}
};

// The server's time zone at this moment, in whole hours ahead of UTC, as the protocol has it.
int TimeZone(std::int64_t seconds);

// Which answers belong to which commands, one list for each field of the game.
struct AnswerRule {
	enum Askers { Players, Everybody }; // players have logged in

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
