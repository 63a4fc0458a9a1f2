#pragma once

#include "engine/PerRun.h"

#include <string>
#include <string_view>
#include <vector>

// The accounts that this device can open. Anybody who knows an account's id can sign in with it, so each server is only
// told the ids of its own accounts, and no id is forgotten when another one comes. The notes about who signs in
// ("UserUUID", "GuestUUID" and those of the sign-in services) always belong to the server in use; those for other
// servers are kept beside them.
namespace gardenKeys {
// The account elsewhere with which the player signs in: its service, its user and a token. Empty for guests.
struct SignedIn {
	std::string type, user, token;
};
inline PerRun<SignedIn> signedIn;

// Before the first sign-in of a run: the server whose start-up document the game reads.
void ChooseServer(std::string_view address);
// False while another game of the same folder is just getting its first account: this game has to wait, and then uses
// that account, too.
bool MaySignIn();

// Called after each sign-in with the account that it has led to.
void Keep(const std::string &account, bool isGuest);
// Called before a sign-in as a guest: the player goes on in the garden that he had on this device, even if it is
// linked. The link stays.
void ChooseGuest();
// Removes the account in play from this device: the next sign-in begins a new one.
void Forget();

// Links the account in play to one elsewhere, which signs in from now on, from every device and every folder of this
// desktop.
void Link(const std::string &type, const std::string &user, const std::string &token);
// The same for an account elsewhere that has a garden already. The next sign-in leads to that garden.
void GoOver(const std::string &type, const std::string &user, const std::string &token);
// Removes the link. The account's id still opens the garden.
void Unlink();
// The name under which the protected store keeps the token or secret that proves the link.
const char *TokenName();

// The server does not know this account any more, and the player begins a new one there. It may come back: servers keep
// their accounts in files.
void KeepFormer(const std::string &account);
std::string Former();
// All accounts that were played here before, the last one first.
std::vector<std::string> Others();
// The player goes back to one of these accounts. The one that he leaves is kept, and offered again if `isLost`.
void Return(const std::string &account, bool isLost);
// The player stays where he is. The former account is still noted, but not offered again.
void LeaveFormer();

// The player has asked the server to delete this account, and nothing has told yet whether it is gone.
void AwaitEnd(const std::string &account);
std::string AwaitedEnd();
}
