#pragma once

#include "engine/Encoding.h"

#include <string>
#include <string_view>

// The user of this desktop, who stands in for accounts at other companies: the game signs in as him, and the server at
// home checks it. He is known by a secret in the key ring, the same for all folders of the game. His id is made from
// it, so that everybody may know the id, and only he can prove that it is his.
constexpr char HomeUserSecret[] = "HomeUser"; // the secret's name in the key ring

inline std::string HomeUserId(std::string_view secret)
{
	return Sha256(secret).substr(0, 32);
}

inline bool IsHomeUser(std::string_view id, std::string_view secret)
{
	return !secret.empty() && id == HomeUserId(secret);
}
