#pragma once

#include "engine/PerRun.h"
#include "engine/services/SignIn.h"
#include "model/Entity.h"
#include "model/GameManager.h"
#include "model/PlayInfoData.h"

#include <string>
#include <string_view>

enum OPER { OPER_ADD, OPER_PLUS }; // the second one takes away

// What EVENT_GLOBAL_REFRESH_PROPRERTY carries, the new figures, and EVENT_GLOBAL_MODIFY_PROPRERTY, by how much they
// change.
struct EventArgs_RefreshProperty {
	OPER mOper = OPER_ADD;
	int mDiamond = 0;
	int mGold = 0;
	int mCocoaBeans = 0;
	int mSteel = 0;
	int mWood = 0;
};

// The player who is signed in. The first login of a run makes one, and it stays to the end of the run; everybody
// reaches it through GameManager, or its data at once:
//
//     if (Ref<BagSystem> bag = OwnSystem<BagSystem>())
//         bag->GetSameItemCount(apple);
class Actor : public Entity {
public:
	bool Create(const EntityCreateCtx &createCtx) override;
	void Release() override;

	RecordRef<PlayInfoData> mPlayInfoData{PlayInfoData()}; // none once the player is released
	RecordRef<PlayInfoData> GetPlayInfoData() const { return mPlayInfoData; }
	// Whoever has changed the profile hands it back here, and all who show it follow.
	void SetPlayInfoData(RecordRef<PlayInfoData> data);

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
	// Signs in to them anew, quietly; once the home map is open.
	static void LoginSSO();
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

// The profile of the player who is signed in, and one area of the data; none before the first login.
inline RecordRef<PlayInfoData> OwnProfile()
{
	Ref<Actor> player = GameManager::GetInstance().mActor;
	return player ? player->mPlayInfoData : RecordRef<PlayInfoData>();
}
template <class T>
Ref<T> OwnSystem()
{
	Ref<Actor> player = GameManager::GetInstance().mActor;
	return player ? player->GetSubSystem<T>() : nullptr;
}
