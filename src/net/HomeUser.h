#pragma once

#include "engine/Encoding.h"

#include <string>
#include <string_view>

// The user of this desktop, who replaces accounts at other companies: the game signs in as him, and the local server
// checks it. He is identified by a secret in the key ring, the same for all folders of the game. His id is a hash of
// the secret, so everybody may know the id, but only he can prove that it is his.
constexpr char HomeUserSecret[] = "HomeUser"; // the secret's name in the key ring

inline std::string HomeUserId(std::string_view secret)
{
	return Sha256(secret).substr(0, 32);
}

inline bool IsHomeUser(std::string_view id, std::string_view secret)
{
	return !secret.empty() && id == HomeUserId(secret);
}
