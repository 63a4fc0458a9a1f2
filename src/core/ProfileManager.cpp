#include "core/ProfileManager.h"

#include "core/LocalConstKey.h"
#include "core/PlayerPrefsExtend.h"
#include "engine/Preferences.h"

#include <cstddef>

DESCRIBE(ProfileManager)

const RecordInfo &UserInfo::Info()
{
	using enum FieldRule;
	using enum FieldType;
	static constexpr FieldInfo fields[] = {
		{1, Required, Text, offsetof(UserInfo, mAccount), "mAccount"},
		{2, Required, Int32, offsetof(UserInfo, mZoneId), "mZoneId"},
		{3, Required, Text, offsetof(UserInfo, mName), "mName"},
		{4, Required, Int32, offsetof(UserInfo, mAge), "mAge"},
		{5, Required, Int32, offsetof(UserInfo, mGender), "mGender"},
		{6, Required, Text, offsetof(UserInfo, mContent), "mContent"},
		{7, Required, Int32, offsetof(UserInfo, mHeadID), "mHeadID"},
	};
	static constexpr RecordInfo info = records::Describe<UserInfo>("UserInfo", fields);
	return info;
}

void ProfileManager::Save()
{
	mCurUserInfo = {
		.mAccount = Preferences::GetText(LocalConstKey::UserUUID),
		.mZoneId = Preferences::GetInt(LocalConstKey::ZoneId),
		.mName = Preferences::GetText(LocalConstKey::NickName),
		.mAge = Preferences::GetInt(LocalConstKey::Age),
		.mGender = Preferences::GetInt(LocalConstKey::Sex),
		.mContent = Preferences::GetText(LocalConstKey::Signature),
		.mHeadID = Preferences::GetInt(LocalConstKey::HeadID),
	};
	PlayerPrefsExtend::Save(mCurUserInfo.GetKey(), mCurUserInfo);
}

UserInfo ProfileManager::GetData(std::string_view key)
{
	return PlayerPrefsExtend::GetValue<UserInfo>(key);
}

void ProfileManager::Del(std::string_view key)
{
	PlayerPrefsExtend::Del<UserInfo>(key);
}
