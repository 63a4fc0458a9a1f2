#pragma once

#include "server/Request.h"

// Answers the requests of clients, without any sockets: a request goes in, answers come out.

// Answers a request, and never throws. A request that cannot be answered is logged, gets the protocol's error message,
// and changes nothing. With `isRefused`, the request gets its usual answer, but with a failure as its result, and
// changes nothing.
void AnswerRequest(Request &request, bool isRefused = false);
