#pragma once

#include "server/Request.h"

#include <optional>

namespace GSProto {
struct GameAccount;
}

// Whether the client may say who it is: a guest by the account's id, others when their sign-in is real.
bool IsSignInReal(const Request &request, const GSProto::GameAccount &signedIn);
// The account that a player has bound to the sign-in of another service, to come back to it from any device. A guest
// has his own, if it exists. None when nothing is bound.
std::optional<std::string> BoundAccount(const Request &request, const GSProto::GameAccount &signedIn);
// From now on that sign-in leads to the account of the request. Nothing happens for a guest.
void KeepBinding(Request &request, const GSProto::GameAccount &signedIn);
