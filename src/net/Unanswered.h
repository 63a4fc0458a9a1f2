#pragma once

// How many requests with this command have left on the connection that is there and wait for their answer. Answers come
// in the order of the requests, but do not say which one they are for.
int Unanswered(int command);
