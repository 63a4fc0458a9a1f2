#include "lobby/cells/VornBattleDemageNumScript.h"

#include "config/LocManager.h"
#include "engine/Text.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "lobby/BattleTexts.h"

#include <optional>

DESCRIBE(VornBattleDemageNumScript, mLabelNum, mSpriteCrit, mSpriteKill, mTweenPosition, mTweenAlpha, mTweenScale,
	AnimationFinish)

namespace {
constexpr Color Of(int red, int green, int blue)
{
	return {red / 255.f, green / 255.f, blue / 255.f, 1};
}
constexpr Color White{1, 1, 1, 1}, Black{0, 0, 0, 1};
constexpr Color Green = Of(45, 239, 45);

// How a kind of number looks, and where it floats to. An empty value keeps the template's value.
struct Dressing {
	Color color = Green;
	std::optional<Color> outline;
	bool isItalic = false;
	bool isShaded = false; // from light green to dark
	std::optional<Vec3> end;
	float scale = 1;
	bool isTimed = true; // whether the duration given to SetDisplay counts
};
constexpr Dressing looks[] = {
	{},
	{.end = Vec3(0, 100, 0)},
	{.color = Of(255, 0, 255), .isTimed = false},
	{.color = Of(244, 45, 45), .isItalic = true, .end = Vec3(0, 65, 0), .scale = 0.8f, .isTimed = false},
	{},
	{White, Black, true, true, Vec3(0, 20, 10), 0.5f, false},
	{White, Of(82, 57, 45), true, false, Vec3(0, 65, 0), 0.8f, false},
	{White, Black, true, true, Vec3(0, 65, 0), 0.8f, false},
	{Of(109, 203, 254), Of(12, 19, 96), true, false, Vec3(0, 65, 0), 0.8f, true},
	{.end = Vec3(0, 65, 0)},
	{.isTimed = false},
};

template <class Kind>
void Take(Ref<Kind> &tween, const Component &beside)
{
	if (!tween)
		tween = beside.GetObject().Get<Kind>();
}

void Grow(ScaleTween &tween, Vec3 from, Vec3 to)
{
	tween.from = from;
	tween.to = to;
	tween.Restart();
}
}

void VornBattleDemageNumScript::OnCreated()
{
	mOutline = mLabelNum->outlineColor;
	Take(mTweenPosition, *mLabelNum);
	Take(mTweenAlpha, *mLabelNum);
	Take(mTweenScale, *mSpriteCrit);
}

void VornBattleDemageNumScript::SetDisplay(
	const std::string &strText, JumpNumType type, float fDelayTime, float fduration)
{
	GetObject().SetActive(type != JumpNumType_Demage_Self);
	if (type == JumpNumType_Demage_Self)
		return;
	mSpriteCrit->GetObject().SetActive(type == JumpNumType_Kock);
	mSpriteKill->GetObject().SetActive(type == JumpNumType_Kill);
	Dress(type);
	ShowText(strText, type);
	Time(type, fDelayTime, fduration);
	if (mTweenPosition)
		mTweenPosition->Restart();
	if (mTweenAlpha)
		mTweenAlpha->Restart();
}

void VornBattleDemageNumScript::Dress(JumpNumType type)
{
	const Dressing &look = looks[type];
	mLabelNum->color = look.color;
	mLabelNum->outlineColor = look.outline.value_or(mOutline);
	mLabelNum->isItalic = look.isItalic;
	mLabelNum->topColor = look.isShaded ? Of(187, 239, 71) : White;
	mLabelNum->bottomColor = look.isShaded ? Of(106, 191, 10) : White;
	mLabelNum->GetObject().SetLocalScale(Vec3(look.scale));
}

void VornBattleDemageNumScript::ShowText(const std::string &text, JumpNumType type)
{
	const LocManager &texts = LocManager::GetInstance();
	switch (type) {
	case JumpNumType_Kock:
	case JumpNumType_HP_Damage_Normal:
		return mLabelNum->SetText("-" + text);
	case JumpNumType_HP_Damage_Treatment:
		return mLabelNum->SetText("+" + text);
	case JumpNumType_HP_Damage_Dodge:
		return mLabelNum->SetText(texts.GetText(battleText::KEY_SKINNAME_11));
	case JumpNumType_KillEnergy:
		return mLabelNum->SetText(Format(texts.GetText(battleText::KEY_STR_2597), text));
	case JumpNumType_Kill:
		mLabelNum->SetText("");
		return mSpriteKill->SetSprite("txt_kill_" + ToText(TryReadInt(text).value_or(0)));
	default:
		return mLabelNum->SetText(text);
	}
}

void VornBattleDemageNumScript::Time(JumpNumType type, float delay, float duration)
{
	const Dressing &look = looks[type];
	if (type == JumpNumType_Kock) {
		mTweenScale = mLabelNum->GetObject().GetOrAdd<ScaleTween>();
		mTweenScale->duration = mTweenPosition ? mTweenPosition->duration : duration;
		mTweenScale->delay = delay;
		Grow(*mTweenScale, Vec3(0), Vec3(2));
	} else if (type == JumpNumType_Narrow && mTweenScale) {
		Grow(*mTweenScale, Vec3(1), Vec3(0));
	}
	if (type == JumpNumType_Narrow || type == JumpNumType_GetItem)
		return;
	auto set = [&](Tween &tween) {
		tween.delay = delay;
		if (look.isTimed)
			tween.duration = duration;
	};
	if (mTweenAlpha)
		set(*mTweenAlpha);
	if (!mTweenPosition)
		return;
	set(*mTweenPosition);
	if (look.end)
		mTweenPosition->to = *look.end;
}

void VornBattleDemageNumScript::AnimationFinish()
{
	GetObject().SetActive(false);
	for (const Ref<Tween> &tween : {Ref<Tween>(mTweenPosition), Ref<Tween>(mTweenAlpha), Ref<Tween>(mTweenScale)})
		if (tween) {
			tween->ResetToStart();
			tween->SetEnabled(false);
		}
}
