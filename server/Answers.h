#pragma once

#include "server/Request.h"

// Everything that the server knows how to answer. No sockets here: a request goes in, answers come out.

// Never throws: a request that cannot be answered gets the protocol's error message and a line in the log, and changes
// nothing. With isRefused it gets its usual answer, with a result that says no, and changes nothing either.
void AnswerRequest(Request &request, bool isRefused = false);
