#pragma once

#include "engine/Component.h"
#include "engine/Material.h"
#include "engine/Math.h"

#include <string>
#include <vector>

class Animator;
class Renderer;
class SkeletalAnimation;

// The people of the garden. They belong to no rule of the board: some stand, some walk along a few points, and those
// that have something to say do so when they are tapped.

enum RoleBlockType { RoleBlockType_Move, RoleBlockType_Normal };
template <>
struct EnumNames<RoleBlockType> {
	static constexpr std::string_view names[] = {"walks", "stands"};
};

// A person who is moved by the states of an animator: "stand", "move", "show01" and "show02". A tap calls RandTalk.
class Role3DBlock : public Component {
protected:
	void OnCreated() override;
	void OnFrame() override;
	void OnLate() override;

private:
	void RandomPlayAnimation();
	void RandomPlayAnimationFinish();
	void PlayMoveAnimation();
	void MoveAnimationFinish();
	void RandTalk();
	void RandTalkFinish();
	void HandleLanguageEvent();
	void BringBubbleIntoView();
	void ScaleBubble(float from, float to);

	RoleBlockType mType = RoleBlockType_Normal;
	std::vector<Ref<Object>> vMovePoints;
	Ref<Object> mBubble; // the speech bubble, with its text
	float fSpeed = 1;
	int mRoleID = 0; // the person's row in the table "Role"
	int iCurrrentMoveIndex = 0;
	bool isPositiveCycle = true;
	bool isMove = false;
	Ref<Animator> mAnimator;
	int iAnimationIndex = 0;
	bool mIsTalking = false;

	DESCRIBED(Role3DBlock, Component)
};

// A person whose figure is made of parts (SkeletalAnimation). Plays a short animation now and then.
class RoleBlock : public Component {
protected:
	void OnCreated() override;
	void OnLate() override;

private:
	void RandomPlayAnimation();
	void RandomPlayAnimationFinish();

	RoleBlockType mType = RoleBlockType_Normal;
	Ref<SkeletalAnimation> mSkeletonAnimation;
	int iAnimationIndex = 0;

	DESCRIBED(RoleBlock, Component)
};

// The shadow that a figure casts on the ground: a soft picture of its outline, as large as the figure, laid down away
// from the sun. It moves along when the figure hops.
class RoleShadowScript : public Component {
public:
	void ClearShadow() { SetEnabled(false); }

protected:
	void OnCreated() override;
	void OnDraw(const DrawContext &context) override;

private:
	Material mShade;
	std::vector<Ref<Renderer>> mMatList;

	DESCRIBED(RoleShadowScript, Component)
};
