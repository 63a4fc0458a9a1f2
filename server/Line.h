#pragma once

#include <functional>
#include <memory>

namespace GSProto {
struct CSMessage;
}

// The network between the game server and its players. This class loses nothing. Tests use a derived one, which loses
// requests and answers (tests/support/TroubledServer.h). Its functions are called on the server's thread.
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
	// Decides what becomes of a request. The pointer stands for the connection on which the request came.
	virtual Fate FateOf(GSProto::CSMessage &, const std::shared_ptr<const void> &) { return Answered; }
	// Sends an answer by calling `send`, now or later. The number is the command that is answered.
	virtual void Carry(int, const std::function<void()> &send) { send(); }
};
