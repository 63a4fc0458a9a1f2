#include "login/GardenKeys.h"

#include "core/BuildSystemConfig.h"
#include "core/LocalConstKey.h"
#include "engine/NotesClaim.h"
#include "engine/Preferences.h"
#include "engine/ProtectedStore.h"
#include "engine/Text.h"
#include "net/HomeUser.h"

#include <algorithm>

namespace {
constexpr char Server[] = "AccountServer"; // the server to which the other entries belong; the local one if not saved
constexpr char HomeServer[] = "http://127.0.0.1:22380"; // the local server's name here, whatever its port
constexpr char FormerAccount[] = "FormerUUID";
constexpr char OtherAccounts[] = "OtherUUIDs"; // joined by "#", the last one first
constexpr char EndingAccount[] = "EndingUUID";

constexpr const char *notes[] = {LocalConstKey::UserUUID, LocalConstKey::GuestUUID, LocalConstKey::SSOUserID,
	LocalConstKey::SSOType, FormerAccount, OtherAccounts, EndingAccount};

std::string NameOf(std::string_view address)
{
	const std::size_t host = address.find("://");
	const std::string name(address.substr(0, address.find('/', host == address.npos ? 0 : host + 3)));
	if (name == BuildSystemConfig::HomeServer())
		return HomeServer;
	// This game's local server has another port. The one on the usual port belongs to another user or copy of the game.
	return name == HomeServer ? name + " of somebody else" : name;
}

void SetOrDelete(const std::string &note, const std::string &text)
{
	if (text.empty())
		Preferences::Delete(note);
	else
		Preferences::SetText(note, text);
}

std::vector<std::string> ReadOthers()
{
	const std::string others = Preferences::GetText(OtherAccounts);
	return others.empty() ? std::vector<std::string>() : Split(others, '#');
}

void WriteOthers(const std::vector<std::string> &accounts)
{
	std::string text;
	for (const std::string &account : accounts)
		text += (text.empty() ? "" : "#") + account;
	SetOrDelete(OtherAccounts, text);
}

void KeepOther(const std::string &account)
{
	std::vector<std::string> others = ReadOthers();
	std::erase(others, account);
	if (!account.empty())
		others.insert(others.begin(), account);
	WriteOthers(others);
}

// Returns whether the game itself keeps the token of a linked account. The local server needs none: it knows this
// desktop's user by a secret of his own (HomeSignIn.h).
bool HasOwnToken()
{
	return BuildSystemConfig::IsChannelBuild() || !BuildSystemConfig::IsHomeServer();
}

// Stores the entries of the last server under its name, and restores the entries of this one.
void GoTo(const std::string &now)
{
	const Preferences::Together together;
	const std::string before = Preferences::GetText(Server, HomeServer);
	if (now == before)
		return;
	for (const std::string note : notes) {
		SetOrDelete(note + "@" + before, Preferences::GetText(note));
		SetOrDelete(note, Preferences::GetText(note + "@" + now));
		Preferences::Delete(note + "@" + now);
	}
	Preferences::SetText(Server, now);
}
}

bool gardenKeys::MaySignIn()
{
	if (!Preferences::GetText(LocalConstKey::UserUUID).empty())
		return true;
	const std::string server = Preferences::GetText(Server, HomeServer);
	if (!notesClaim::Take())
		return false;
	GoTo(server);
	return true;
}

void gardenKeys::ChooseServer(std::string_view address)
{
	GoTo(NameOf(address));
}

void gardenKeys::Keep(const std::string &account, bool isGuest)
{
	const Preferences::Together together;
	Preferences::SetText(LocalConstKey::UserUUID, account);
	if (!isGuest)
		return;
	const std::string guest = Preferences::GetText(LocalConstKey::GuestUUID);
	if (guest != account && guest != Former())
		KeepOther(guest);
	Preferences::SetText(LocalConstKey::GuestUUID, account);
}

void gardenKeys::ChooseGuest()
{
	const std::string guest = Preferences::GetText(LocalConstKey::GuestUUID);
	const bool isLinked = !Preferences::GetText(LocalConstKey::SSOUserID).empty();
	const bool isKnown = !Preferences::GetText(LocalConstKey::UserUUID).empty();
	if (!guest.empty() && !(isLinked && isKnown))
		Preferences::SetText(LocalConstKey::UserUUID, guest);
}

void gardenKeys::Forget()
{
	const Preferences::Together together;
	Unlink();
	for (const char *note : {LocalConstKey::GuestUUID, LocalConstKey::UserUUID, EndingAccount})
		Preferences::Delete(note);
}

void gardenKeys::Link(const std::string &type, const std::string &user, const std::string &token)
{
	signedIn = {type, user, token};
	const Preferences::Together together;
	Preferences::SetText(LocalConstKey::SSOType, type);
	Preferences::SetText(LocalConstKey::SSOUserID, user);
	if (HasOwnToken())
		ProtectedStore::Set(LocalConstKey::SSOToken, token);
}

void gardenKeys::GoOver(const std::string &type, const std::string &user, const std::string &token)
{
	const Preferences::Together together;
	KeepFormer(Preferences::GetText(LocalConstKey::UserUUID));
	Preferences::Delete(LocalConstKey::UserUUID);
	Link(type, user, token);
}

void gardenKeys::Unlink()
{
	const Preferences::Together together;
	for (const char *note : {LocalConstKey::SSOUserID, LocalConstKey::SSOType})
		Preferences::Delete(note);
	if (HasOwnToken())
		ProtectedStore::Delete(LocalConstKey::SSOToken);
}

const char *gardenKeys::TokenName()
{
	return HasOwnToken() ? LocalConstKey::SSOToken : HomeUserSecret;
}

void gardenKeys::KeepFormer(const std::string &account)
{
	const Preferences::Together together;
	if (!Former().empty())
		KeepOther(Former());
	Preferences::SetText(FormerAccount, account);
}

std::string gardenKeys::Former()
{
	return Preferences::GetText(FormerAccount);
}

std::vector<std::string> gardenKeys::Others()
{
	std::vector<std::string> others = ReadOthers();
	if (!Former().empty())
		others.insert(others.begin(), Former());
	return others;
}

void gardenKeys::Return(const std::string &account, bool isLost)
{
	const Preferences::Together together;
	const std::string left = Preferences::GetText(LocalConstKey::UserUUID);
	if (Former() == account)
		Preferences::Delete(FormerAccount);
	if (isLost)
		KeepFormer(left);
	else
		KeepOther(left);
	std::vector<std::string> others = ReadOthers();
	std::erase(others, account);
	WriteOthers(others);
	for (const char *note : {LocalConstKey::UserUUID, LocalConstKey::GuestUUID})
		Preferences::SetText(note, account);
}

void gardenKeys::LeaveFormer()
{
	const Preferences::Together together;
	KeepOther(Former());
	Preferences::Delete(FormerAccount);
}

void gardenKeys::AwaitEnd(const std::string &account)
{
	SetOrDelete(EndingAccount, account);
}

std::string gardenKeys::AwaitedEnd()
{
	return Preferences::GetText(EndingAccount);
}
