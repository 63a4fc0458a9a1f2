#pragma once

#include "engine/PerRun.h"

#include <string>
#include <string_view>
#include <vector>

// The accounts that this device can open. Anybody who knows an account's id can sign in with it. So each server is only
// told the ids of its own accounts, and no id is deleted when another one comes. The Preferences about who signs in
// ("UserUUID", "GuestUUID" and those of the sign-in services) always belong to the server in use; those for other
// servers are kept beside them, under names with the server's address.
namespace gardenKeys {
// The account at another company with which the player signs in: its service, its user and a token. Empty for guests.
struct SignedIn {
	std::string type, user, token;
};
inline PerRun<SignedIn> signedIn;

// Selects the accounts of a server, by the address of its start-up document. The logo scene calls this at its start.
void ChooseServer(std::string_view address);
// Returns false while another game that uses the same folder gets its first account: this game has to wait, and then
// uses that account, too.
bool MaySignIn();

// Saves the account to which a sign-in has led. Called after each sign-in.
void Keep(const std::string &account, bool isGuest);
// Selects the garden that a guest opens: the linked one if this device has its id, or else the one that was last played
// as a guest. The link stays.
void ChooseGuest();
// Removes the account in play from this device: the next sign-in begins a new one.
void Forget();

// Links the current account to one at another company, which signs in from now on, from every device and every folder
// of this desktop.
void Link(const std::string &type, const std::string &user, const std::string &token);
// Does the same for an account at another company that has a garden already. The next sign-in opens that garden, and
// offers the way back to this one.
void GoOver(const std::string &type, const std::string &user, const std::string &token);
// Removes the link. The account's id still opens the garden.
void Unlink();
// Returns the name under which the protected store holds the token or secret that proves the link.
const char *TokenName();

// Notes an account that the server does not know any more, when the player begins a new one there. The server may know
// it again later: servers keep their accounts in files.
void KeepFormer(const std::string &account);
std::string Former();
// Returns all accounts that were played here before, the last one first.
std::vector<std::string> Others();
// Switches back to one of these accounts. The current one is kept, and is offered again if `isLost`.
void Return(const std::string &account, bool isLost);
// Called when the player stays in the current garden. The former account is still kept, but not offered again.
void LeaveFormer();

// Notes an account whose deletion the player has requested, until it is known whether it is gone.
void AwaitEnd(const std::string &account);
std::string AwaitedEnd();
}
