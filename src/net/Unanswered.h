#pragma once

// Returns how many requests with this command have no answer yet, of those sent over the current connection. Answers
// come in the order of the requests, but do not say which one they are for. A refused request stays counted until the
// next connection, as its refusal does not name the command.
int Unanswered(int command);
