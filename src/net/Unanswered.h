#pragma once

// How many requests with this command were sent since the current connection was made and have no answer yet. Answers
// come in the order of the requests, but do not say which one they are for. A refused request stays counted until the
// next connection, as its refusal does not name the command.
int Unanswered(int command);
