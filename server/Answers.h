#pragma once

#include "server/Request.h"

// Everything that the server knows how to answer. No sockets here: a request goes in, answers come out.

// Never fails: what cannot be answered gets a line in the log and the protocol's error message, and has changed
// nothing. A refused request gets its own answer, with a result that says no, and has changed nothing either.
void AnswerRequest(Request &request, bool isRefused = false);
