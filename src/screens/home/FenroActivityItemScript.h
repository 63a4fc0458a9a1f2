#pragma once

#include "config/AwardList.h"
#include "engine/Component.h"
#include "model/ActivityTrack.h"

class Label;
class Sprite;
class UITextureInfo;

// One step on the way through an activity: what it takes, and its two rewards.
class FenroActivityItemScript : public Component {
public:
	struct Reward {
		Award award;
		int shopId = 0; // on a festival's map: the row of the shop by which the reward is sent home
	};

	void SetDisplay(int end, const Reward &reward, const Reward &passReward);
	void UpdateState(const TrackStep &state, bool isReached, bool hasPass);

	const TrackStep &State() const { return mState; }
	const Reward &ForAll() const { return mReward; }
	const Reward &OfPass() const { return mPassReward; }
	Vec3 Place() const; // rewards fly from there
	Vec3 PassPlace() const;

private:
	void Show(const Reward &reward, UITextureInfo &picture, Label &number);

	// Filled in by the template: the knob with what the step takes, and the two rewards.
	Ref<Sprite> mProgress;
	Ref<Label> mLabelNeed;
	Ref<UITextureInfo> mTextureInfo, mTextureInfoVIP;
	Ref<Label> mLabelNum, mLabelVIPNum;
	Ref<Sprite> mBg, mVIPBg;
	Ref<Object> mFinishObj, mFinishVIPObj;
	Ref<Object> mReadyObj, mReadyVIPObj;
	Ref<Object> mLockObj;

	Reward mReward, mPassReward;
	TrackStep mState;

	DESCRIBED(FenroActivityItemScript, Component)
};
