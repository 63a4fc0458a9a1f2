#include "screens/home/FenroActivityItemScript.h"

#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/input/Collider.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroActivityItemScript, mProgress, mLabelNeed, mTextureInfo, mTextureInfoVIP, mLabelNum, mLabelVIPNum, mBg,
	mVIPBg, mFinishObj, mFinishVIPObj, mReadyObj, mReadyVIPObj, mLockObj)

namespace {
// A reward that can be taken sways, and one that has been taken is pale. Only one that can be taken reacts to a touch.
void Offer(const UITextureInfo &picture, const Sprite &field, bool canBeTaken, bool isTaken)
{
	picture.GetObject().Get<Widget>()->SetAlpha(isTaken ? 0.5f : 1);
	picture.GetObject().Get<RotationTween>()->RunWhile(canBeTaken);
	field.GetObject().Get<Collider>()->SetEnabled(canBeTaken);
}
}

void FenroActivityItemScript::SetDisplay(int end, const Reward &reward, const Reward &passReward)
{
	mReward = reward;
	mPassReward = passReward;
	mLabelNeed->SetText(ToText(end));
	Show(reward, *mTextureInfo, *mLabelNum);
	Show(passReward, *mTextureInfoVIP, *mLabelVIPNum);
}

void FenroActivityItemScript::Show(const Reward &reward, UITextureInfo &picture, Label &number)
{
	picture.GetObject().SetActive(reward.award.id > 0);
	if (reward.award.id > 0)
		picture.SetDisplay(reward.award.id);
	number.SetText(reward.award.value > 1 ? "x" + ToText(reward.award.value) : "");
}

void FenroActivityItemScript::UpdateState(const TrackStep &state, bool isReached, bool hasPass)
{
	mState = state;
	mProgress->SetSprite(isReached ? "step_on" : "step_off");
	mBg->SetSprite(state.canBeTaken ? "bg_item_lv5" : "bg_item_lv1");
	mVIPBg->SetSprite(state.canPassBeTaken ? "bg_item_lv5" : "bg_item_lv4");
	mFinishObj->SetActive(state.isTaken);
	mFinishVIPObj->SetActive(state.isPassTaken);
	mReadyObj->SetActive(state.canBeTaken);
	mReadyVIPObj->SetActive(state.canPassBeTaken);
	mLockObj->SetActive(!hasPass);
	Offer(*mTextureInfo, *mBg, state.canBeTaken, state.isTaken);
	Offer(*mTextureInfoVIP, *mVIPBg, state.canPassBeTaken, state.isPassTaken);
}

Vec3 FenroActivityItemScript::Place() const
{
	return mTextureInfo->GetObject().Position();
}

Vec3 FenroActivityItemScript::PassPlace() const
{
	return mTextureInfoVIP->GetObject().Position();
}
