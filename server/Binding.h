#pragma once

#include "server/Request.h"

#include <optional>

namespace GSProto {
struct GameAccount;
}

// Whether the client is who it says it is. A guest proves it by the account's id, all others by a sign-in that is real.
bool IsSignInReal(const Request &request, const GSProto::GameAccount &signedIn);
// The account that a player has bound to the sign-in of another service, to come back to it from any device; for a
// guest the account that he names, if it exists. None when nothing is bound.
std::optional<std::string> BoundAccount(const Request &request, const GSProto::GameAccount &signedIn);
// From now on that sign-in leads to the account of the request. Nothing happens for a guest.
void KeepBinding(Request &request, const GSProto::GameAccount &signedIn);
