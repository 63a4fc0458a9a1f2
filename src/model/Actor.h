#pragma once

#include "engine/PerRun.h"
#include "engine/services/SignIn.h"
#include "model/OwnPlayer.h"

#include <string>
#include <string_view>

// The player who is signed in, and his linked accounts at other companies. An Actor is created at the first login of a
// run, and whenever another player logs in. GameManager holds it; code that only needs its data uses OwnPlayer.h.
class Actor : public OwnPlayer {
public:
	bool Create(const EntityCreateCtx &createCtx) override;
	void Release() override;

	RecordRef<PlayInfoData> GetPlayInfoData() const { return mPlayInfoData; }

	const HomeActorInfo &GetHomeActorInfo() const { return mHomeActorInfo; }
	void SetHomeActorInfo(HomeActorInfo info) { mHomeActorInfo = std::move(info); }

	int GetDiamond() const { return Figure(&PlayInfoData::mDiamond); }
	int GetGold() const { return Figure(&PlayInfoData::mGold); }
	int GetCocoaBeans() const { return Figure(&PlayInfoData::mCocoaBeans); }
	int GetIron() const { return Figure(&PlayInfoData::mIron); }
	int GetSource() const { return Figure(&PlayInfoData::mSource); }
	// Returns how many seconds a bought shop item was still valid when the last account came; 0 when it was not bought.
	int GetShopItemLeftTime(int iShopID) const;

	// Get and set the names of other players, which are kept on this device.
	static std::string GetStrNickName(std::string_view strUserUUID);
	static void SetStrNickName(std::string_view strUserUUID, std::string_view strNickName);

	// Returns whether the player has linked an account of this kind; LocalConstKey names the kinds.
	static bool IsSaveOnTheServer(std::string_view ssoType);
	// Signs in to the linked accounts again. To be called once the home map is open.
	static void LoginSSO();
	// Takes the games service's answer to a sign-in. After a success, LoginSSO no longer signs in there in this run.
	static void OnGamesServiceAnswer(bool isSignedIn);
	// Starts to refresh the social network's token whenever it expires.
	static void CheckFBAccessTokenTime();

protected:
	std::vector<SubSystemType> GetSubSystemList() const override;

private:
	HomeActorInfo mHomeActorInfo;

	int Figure(int PlayInfoData::*which) const { return mPlayInfoData ? (*mPlayInfoData).*which : 0; }

	void HandleProperyModifyEvent(const EventArgs_RefreshProperty &change);
	void HandleProperyRefreshEvent(const EventArgs_RefreshProperty &figures);
	void HandleUIStackChangeEvent();

	static void FacebookAuthCallback(const SocialNetwork::Answer &result);
	static void RefreshAccessToken(const std::string &id, double left);
	static void RefreshFBAccessTokenCallback(const SocialNetwork::Answer &result);

	inline static PerRun<bool> isLoginedSocial;
	inline static PerRun<bool> isInitFacebookToken;
	inline static PerRun<int> secondsToNextRefresh; // after a refresh that failed
};
