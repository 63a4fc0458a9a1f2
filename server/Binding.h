#pragma once

#include "server/Request.h"

#include <optional>

namespace GSProto {
struct GameAccount;
}

// Returns whether the player is who he says he is. A guest proves it by knowing his account's id, all others by a
// genuine sign-in with another service.
bool IsSignInReal(const Request &request, const GSProto::GameAccount &signedIn);
// Returns the account that a player has bound to his sign-in with another service, to come back to it from any device;
// for a guest, the account that he names. Returns nothing when there is no such account.
std::optional<std::string> BoundAccount(const Request &request, const GSProto::GameAccount &signedIn);
// Binds the sign-in to the account of the request. Does nothing for a guest.
void KeepBinding(Request &request, const GSProto::GameAccount &signedIn);
