#pragma once

#include <functional>
#include <memory>

namespace GSProto {
struct CSMessage;
}

// The way between the game server and its players. Nothing happens to anything here. Tests lay another one, on which
// requests and answers get lost (tests/support/TroubledServer.h). It works on the server's thread.
class Line {
public:
	enum Fate {
		Answered,
		Refused,     // the server says no, and does nothing of what is asked for
		RequestLost, // the connection breaks before the server has it,
		AnswerLost,  // or before its answer is back,
		Unnoticed,   // or without anybody hearing of it, so that it seems to stand
	};

	virtual ~Line() = default;
	// What becomes of a request. Who sends it is the same pointer each time.
	virtual Fate FateOf(GSProto::CSMessage &, const std::shared_ptr<const void> &) { return Answered; }
	// An answer to this command sets out.
	virtual void Carry(int, const std::function<void()> &send) { send(); }
};
