#pragma once

#include "server/Request.h"

#include <optional>

namespace GSProto {
struct GameAccount;
}

// The account that a player has bound to the sign-in of another service, to come back to it from any device. None when
// the client is not signed in there, or has bound nothing.
std::optional<std::string> BoundAccount(const Request &request, const GSProto::GameAccount &signedIn);
