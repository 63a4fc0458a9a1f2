#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <string>

class AlphaTween;
class Label;
class PositionTween;
class ScaleTween;
class Sprite;

// Why a number floats up in a battle.
enum JumpNumType {
	JumpNumType_Up,
	JumpNumType_HeroProperty,
	JumpNumType_Narrow, // shrinks away
	JumpNumType_Kock,   // a critical hit
	JumpNumType_Demage_Self,
	JumpNumType_HP_Damage_Dodge,
	JumpNumType_HP_Damage_Normal,
	JumpNumType_HP_Damage_Treatment,
	JumpNumType_KillEnergy,
	JumpNumType_Kill,
	JumpNumType_GetItem,
};

// A number that floats up from a fighter: what a hit took, what healed, how many have fallen.
class VornBattleDemageNumScript : public Component {
public:
	void SetDisplay(const std::string &strText, JumpNumType type, float fDelayTime, float fduration);
	// Hides the label and makes it ready for the next number. The template's animation may call this at its end.
	void AnimationFinish();

protected:
	void OnCreated() override;
	void OnDisabled() override { AnimationFinish(); }

private:
	void Dress(JumpNumType type);
	void ShowText(const std::string &text, JumpNumType type);
	void Time(JumpNumType type, float delay, float duration);

	// Filled in by the template. Missing tweens are taken from the object of the label, and `mTweenScale` from the
	// object of `mSpriteCrit`.
	Ref<Label> mLabelNum;
	Ref<Sprite> mSpriteCrit; // the mark of a critical hit
	Ref<Sprite> mSpriteKill; // how many have fallen, as a picture
	Ref<PositionTween> mTweenPosition;
	Ref<AlphaTween> mTweenAlpha;
	Ref<ScaleTween> mTweenScale;

	Color mOutline; // the outline colour of the template

	DESCRIBED(VornBattleDemageNumScript, Component)
};
