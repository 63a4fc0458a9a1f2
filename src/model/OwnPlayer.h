#pragma once

#include "engine/PerRun.h"
#include "model/Entity.h"
#include "model/PlayInfoData.h"

enum OPER { OPER_ADD, OPER_PLUS }; // OPER_PLUS subtracts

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

// The way to what is known of the player who is signed in: the profile, and the areas of their data.
//
//     if (Ref<BagSystem> bag = OwnSystem<BagSystem>())
//         bag->GetSameItemCount(apple);
//
// The player is an Actor; only what concerns accounts needs to know that.
class OwnPlayer : public Entity {
public:
	RecordRef<PlayInfoData> mPlayInfoData{PlayInfoData()}; // none once the player is released
	// To be called after a change of the profile, so that all who show it follow.
	void SetPlayInfoData(RecordRef<PlayInfoData> data);

	// None before the first login.
	static Ref<OwnPlayer> Get() { return *signedIn; }

protected:
	inline static PerRun<Ref<OwnPlayer>> signedIn;
};

// None before the first login.
inline RecordRef<PlayInfoData> OwnProfile()
{
	const Ref<OwnPlayer> player = OwnPlayer::Get();
	return player ? player->mPlayInfoData : RecordRef<PlayInfoData>();
}
template <class T>
Ref<T> OwnSystem()
{
	const Ref<OwnPlayer> player = OwnPlayer::Get();
	return player ? player->GetSubSystem<T>() : nullptr;
}
