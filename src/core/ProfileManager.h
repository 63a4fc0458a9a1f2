#pragma once

#include "core/QVMonoSignleton.h"

#include <string>
#include <string_view>

struct RecordInfo;

// The profile of somebody who has played on this device.
struct UserInfo {
	std::string mAccount;
	int mZoneId = 0;
	std::string mName;
	int mAge = 0;
	int mGender = 0;
	std::string mContent; // the signature
	int mHeadID = 0;

	// Returns the name under which the profile is saved.
	std::string GetKey() const { return mAccount + std::to_string(mZoneId); }
	static const RecordInfo &Info();
};

// Keeps the profiles of all who have played on this device, one for each account and zone.
class ProfileManager : public QVMonoSignleton<ProfileManager> {
public:
	UserInfo mCurUserInfo; // the profile that was saved last

	// Saves the profile of the player who is signed in, as last heard from the server.
	void Save();
	// Returns an empty profile when none is saved under the key.
	static UserInfo GetData(std::string_view key);
	static void Del(std::string_view key);

	DESCRIBED(ProfileManager, Component)
};
