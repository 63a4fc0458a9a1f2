#pragma once

#include "engine/PerRun.h"

#include <string>
#include <string_view>
#include <vector>

// The accounts that this device opens. Whoever knows an account's id is let in, so every server hears only of its own,
// and no id is forgotten because another one came. The notes about who signs in ("UserUUID", "GuestUUID" and those of
// the sign-in services) are always those of the server that is played on; the others wait beside them.
namespace gardenKeys {
// Who signs in, for players with an account elsewhere: where, as whom, and with which token. Empty for guests.
struct SignedIn {
	std::string type, user, token;
};
inline PerRun<SignedIn> signedIn;

// Before the first sign-in of a run: the server whose start-up document the game reads.
void ChooseServer(std::string_view address);
// Whoever has no account yet gets one. False while another game of this folder is just asking for it: its account is
// this one's, too.
bool MaySignIn();

// After each sign-in: it has led to this account.
void Keep(const std::string &account, bool isGuest);
// Before a sign-in as a guest: he plays on where he was here, also when his garden is linked. The link stays.
void ChooseGuest();
// The account that is played is gone from this device: the next sign-in begins a new one.
void Forget();

// Links the account that is played to one elsewhere. From now on that one signs in, from every device and every folder
// of this desktop.
void Link(const std::string &type, const std::string &user, const std::string &token);
// The same, but that one has a garden already, to which the next sign-in leads.
void GoOver(const std::string &type, const std::string &user, const std::string &token);
// Nothing proves any more who the player is elsewhere. The account's id still opens the garden.
void Unlink();
// Under this name the protected store has what proves it.
const char *TokenName();

// The server does not know this account any more, and the player begins a new one there. It may come back: servers keep
// their accounts in files.
void KeepFormer(const std::string &account);
std::string Former();
// All accounts that were played here before, the last one first.
std::vector<std::string> Others();
// The player goes back to one of them. The one that he leaves is kept, and offered again if `isLost`.
void Return(const std::string &account, bool isLost);
// The player stays where he is. The other one is still noted, but not offered again.
void LeaveFormer();

// The player has asked the server to delete this account, and nothing has told yet whether it is gone.
void AwaitEnd(const std::string &account);
std::string AwaitedEnd();
}
