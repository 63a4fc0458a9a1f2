#pragma once

#include "engine/PerRun.h"
#include "model/Entity.h"
#include "model/PlayInfoData.h"

enum OPER { OPER_ADD, OPER_PLUS }; // OPER_PLUS subtracts

// The argument of EVENT_GLOBAL_REFRESH_PROPRERTY, with the new numbers, and of EVENT_GLOBAL_MODIFY_PROPRERTY, with the
// changes.
struct EventArgs_RefreshProperty {
	OPER mOper = OPER_ADD;
	int mDiamond = 0;
	int mGold = 0;
	int mCocoaBeans = 0;
	int mSteel = 0;
	int mWood = 0;
};

// Gives access to the data of the player who is signed in: the profile, and the systems with everything else.
//
//     if (Ref<BagSystem> bag = OwnSystem<BagSystem>())
//         bag->GetSameItemCount(apple);
//
// The object is an Actor, but only code about accounts needs to know that.
class OwnPlayer : public Entity {
public:
	RecordRef<PlayInfoData> mPlayInfoData{PlayInfoData()}; // null once the player is released
	// To be called after a change of the profile: updates all that show it.
	void SetPlayInfoData(RecordRef<PlayInfoData> data);

	// Null before the first login.
	static Ref<OwnPlayer> Get() { return *signedIn; }

protected:
	inline static PerRun<Ref<OwnPlayer>> signedIn;
};

// These return null before the first login.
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
