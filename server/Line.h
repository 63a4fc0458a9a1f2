#pragma once

#include <functional>
#include <memory>

namespace GSProto {
struct CSMessage;
}

// The line between the game server and its players. This one loses nothing. Tests use another one, on which requests
// and answers get lost (tests/support/TroubledServer.h). It works on the server's thread.
class Line {
public:
	enum Fate {
		Answered,
		Refused,     // the server says no, and does nothing of what is asked for
		RequestLost, // the connection breaks before the server has the request
		AnswerLost,  // the server has done what is asked for, and the connection breaks before its answer is back
		Unnoticed,   // the request is lost, and the connection seems to stand
	};

	virtual ~Line() = default;
	// What becomes of a request. The pointer tells who sends it: it is the same for all requests of a connection.
	virtual Fate FateOf(GSProto::CSMessage &, const std::shared_ptr<const void> &) { return Answered; }
	// Sends an answer to this command, now or later.
	virtual void Carry(int, const std::function<void()> &send) { send(); }
};
