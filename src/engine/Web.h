#pragma once

#include "engine/Routine.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Requests to web servers. They run in the background, several at once, and are answered in a later frame:
//
//     const WebAnswer answer = co_await WebGet(mHttpUrl);
//
// Only http and https are spoken, certificates are checked, and an answer that takes longer than a minute or is larger
// than some megabytes is an error.

struct WebAnswer {
	int status = 0;
	std::string text;
	std::string error; // empty when all went well; a status of 400 and above is an error too
};

using WebForm = std::vector<std::pair<std::string, std::string>>;

// A pending request. Destroying this object cancels the request, so it never outlives the routine or component that
// holds it.
class WebRequest {
public:
	WebRequest() = default;

	bool IsDone() const;
	// Returns an empty answer until the request is done.
	const WebAnswer &Answer() const;

	struct Transfer;

private:
	friend WebRequest WebGet(std::string_view address);
	friend WebRequest WebPost(std::string_view address, const WebForm &form);
	explicit WebRequest(std::shared_ptr<Transfer> transfer) : mTransfer(std::move(transfer)) {}

	std::shared_ptr<Transfer> mTransfer;
};

WebRequest WebGet(std::string_view address);
WebRequest WebPost(std::string_view address, const WebForm &form);

bool IsOfThisMachine(std::string_view address);

// The request that a WebScript answers.
struct WebQuery {
	std::string address;
	bool isPost = false;
	WebForm form;
};
// For tests: a function that takes the place of the network. It is called in every later frame until it returns an
// answer.
using WebScript = std::function<std::optional<WebAnswer>(const WebQuery &query)>;
void SetWebScript(WebScript script);

struct WebWait : RoutineWait {
	const WebRequest &request;

	explicit WebWait(const WebRequest &request) : request(request) {}
	void await_suspend(std::coroutine_handle<Routine::promise_type> routine)
	{
		condition = const_cast<WebRequest *>(&request);
		isReady = [](void *request) { return static_cast<WebRequest *>(request)->IsDone(); };
		RoutineWait::await_suspend(routine);
	}
	WebAnswer await_resume() const { return request.Answer(); }
};
inline WebWait operator co_await(const WebRequest &request)
{
	return WebWait(request);
}
