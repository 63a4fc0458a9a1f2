#pragma once

#include "engine/PerRun.h"
#include "engine/services/SignIn.h"
#include "model/OwnPlayer.h"

#include <string>
#include <string_view>

// The player who is signed in, and the accounts at other companies that he has linked. One is made at the first login
// of a run, and whenever another player logs in. GameManager holds it; whoever only wants its data goes through
// OwnPlayer.h.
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
	// Seconds until something bought runs out; 0 when it was not bought.
	int GetShopItemLeftTime(int iShopID) const;

	// The names of other players, kept on this device.
	static std::string GetStrNickName(std::string_view strUserUUID);
	static void SetStrNickName(std::string_view strUserUUID, std::string_view strNickName);

	// The accounts elsewhere that the player has bound: LocalConstKey names the kinds.
	static bool IsSaveOnTheServer(std::string_view ssoType);
	// Signs in to them anew, quietly. To be called once the home map is open.
	static void LoginSSO();
	// The answer of the games service to a sign-in. One that it has granted lasts for this run.
	static void OnGamesServiceAnswer(bool isSignedIn);
	// Keeps the social network's token alive from here on.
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
	inline static PerRun<int> secondsToNextRefresh; // after one that failed
};
