#pragma once

#include <string>
#include <string_view>

// The accounts that this device opens. Whoever knows an account's id is let in, so every server hears only of its own,
// and no id is forgotten because another one came. The notes about who signs in ("UserUUID", "GuestUUID" and those of
// the sign-in services) are always those of the server that is played on; the others wait beside them.
namespace gardenKeys {
// Before the first sign-in of a run: the server whose start-up document the game reads.
void ChooseServer(std::string_view address);

// The account that is played is gone from this device: the next sign-in begins a new one.
void Forget();

// The server does not know this account any more, and the player begins a new one there. It may come back: servers keep
// their accounts in files.
void KeepFormer(const std::string &account);
std::string Former();
// The player has chosen between the two. The other one is still noted, but not offered again.
void OpenFormer();
void LeaveFormer();
}
