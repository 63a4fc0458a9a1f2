#include "login/GardenKeys.h"

#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/ProtectedStore.h"

namespace {
constexpr char Server[] = "AccountServer"; // whose notes these are; none: those of the server at home
constexpr char HomeServer[] = "http://127.0.0.1:22380";
constexpr char FormerAccount[] = "FormerUUID";
constexpr char OtherAccounts[] = "OtherUUIDs"; // joined by "#"

constexpr const char *notes[] = {LocalConstKey::UserUUID, LocalConstKey::GuestUUID, LocalConstKey::SSOUserID,
	LocalConstKey::SSOType, FormerAccount, OtherAccounts};

std::string NameOf(std::string_view address)
{
	const std::size_t host = address.find("://");
	return std::string(address.substr(0, address.find('/', host == address.npos ? 0 : host + 3)));
}

void SetOrDelete(const std::string &note, const std::string &text)
{
	if (text.empty())
		Preferences::Delete(note);
	else
		Preferences::SetText(note, text);
}

// Only who has signed in elsewhere has such a secret; asking the key ring for it may take a moment.
void MoveToken(const std::string &from, const std::string &to)
{
	if (const std::string token = ProtectedStore::Get(from); !token.empty()) {
		ProtectedStore::Set(to, token);
		ProtectedStore::Delete(from);
	}
}

void KeepOther(const std::string &account)
{
	const std::string others = Preferences::GetText(OtherAccounts);
	if (!account.empty() && others.find(account) == others.npos)
		Preferences::SetText(OtherAccounts, others + (others.empty() ? "" : "#") + account);
}
}

void gardenKeys::ChooseServer(std::string_view address)
{
	const std::string before = Preferences::GetText(Server, HomeServer), now = NameOf(address);
	if (now == before)
		return;
	const Preferences::Together together;
	if (!Preferences::GetText(LocalConstKey::SSOUserID).empty())
		MoveToken(LocalConstKey::SSOToken, std::string(LocalConstKey::SSOToken) + "@" + before);
	for (const std::string note : notes) {
		SetOrDelete(note + "@" + before, Preferences::GetText(note));
		SetOrDelete(note, Preferences::GetText(note + "@" + now));
		Preferences::Delete(note + "@" + now);
	}
	if (!Preferences::GetText(LocalConstKey::SSOUserID).empty())
		MoveToken(std::string(LocalConstKey::SSOToken) + "@" + now, LocalConstKey::SSOToken);
	Preferences::SetText(Server, now);
}

void gardenKeys::Forget()
{
	for (const char *note :
		{LocalConstKey::SSOUserID, LocalConstKey::SSOType, LocalConstKey::GuestUUID, LocalConstKey::UserUUID})
		Preferences::Delete(note);
	ProtectedStore::Delete(LocalConstKey::SSOToken);
}

void gardenKeys::KeepFormer(const std::string &account)
{
	const Preferences::Together together;
	KeepOther(Former());
	Preferences::SetText(FormerAccount, account);
}

std::string gardenKeys::Former()
{
	return Preferences::GetText(FormerAccount);
}

void gardenKeys::OpenFormer()
{
	const Preferences::Together together;
	const std::string former = Former();
	KeepOther(Preferences::GetText(LocalConstKey::UserUUID));
	for (const char *note : {LocalConstKey::UserUUID, LocalConstKey::GuestUUID})
		Preferences::SetText(note, former);
	Preferences::Delete(FormerAccount);
}

void gardenKeys::LeaveFormer()
{
	const Preferences::Together together;
	KeepOther(Former());
	Preferences::Delete(FormerAccount);
}
