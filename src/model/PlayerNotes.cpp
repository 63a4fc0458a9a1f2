#include "model/PlayerNotes.h"

#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "model/OwnPlayer.h"

namespace {
// Returns an empty key when nobody is signed in.
std::string KeyOf(std::string_view name)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return "";
	return profile->mUUID + std::to_string(Preferences::GetInt(LocalConstKey::ZoneId, -1)) + std::string(name);
}
}

void PlayerNotes::Set(std::string_view name, std::string_view value)
{
	if (const std::string key = KeyOf(name); !key.empty())
		Preferences::SetText(key, value);
}

void PlayerNotes::Set(std::string_view name, int value)
{
	if (const std::string key = KeyOf(name); !key.empty())
		Preferences::SetInt(key, value);
}

std::string PlayerNotes::Get(std::string_view name)
{
	const std::string key = KeyOf(name);
	return key.empty() ? "" : Preferences::GetText(key);
}

int PlayerNotes::GetNumber(std::string_view name)
{
	const std::string key = KeyOf(name);
	return key.empty() ? 0 : Preferences::GetInt(key);
}
