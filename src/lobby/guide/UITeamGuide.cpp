#include "lobby/guide/UITeamGuide.h"

#include "config/TextOf.h"
#include "engine/Text.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "lobby/BattleTexts.h"
#include "lobby/Lobby.h"
#include "lobby/guide/GuideVoice.h"

#include <algorithm>
#include <iterator>

DESCRIBE(UITeamGuideScript, mLabelLeftScore, mLabelRightScore, mLabelOnClick, mLabelDetail, mScoreObj, mSpriteDesObj,
	mAnimator, mLabeltext1, mGuideClick, OnStep1CallBack, OnStep2CallBack, OnStep3CallBack, OnStep4CallBack,
	OnStep5CallBack, OnSetLabel, OnStepFinishCallBack, OnFinishAnimationClick, OnCloseEvent)
DESCRIBE(UITeamGuideAnimation, mTeamGuide, OnStep1CallBack, OnStep2CallBack, OnStep3CallBack, OnStep4CallBack,
	OnStep5CallBack, OnSetLabel, OnStepFinishCallBack)
DESCRIBE(UITeamGuideSgl)

namespace {
constexpr int HighestScore = 100;

struct TeamStep {
	int step;
	const char *left, *right; // the scores; null leaves one as it is
	int text;
	int voice;
};
constexpr TeamStep steps[] = {
	{0, "0", "0", battleText::KEY_TEAMGUIDE_STEP1DES, 15},
	{1, nullptr, nullptr, battleText::KEY_TEAMGUIDE_STEP2DES, 16},
	{3, "0", nullptr, battleText::KEY_TEAMGUIDE_STEP4DES, 18},
	{4, "0", nullptr, battleText::KEY_TEAMGUIDE_STEP5DES, 19},
	{5, "0", "100", battleText::KEY_TEAMGUIDE_STEP6DES, 20},
};

const LobbyDoor teamGuideDoor(61703, &UITeamGuideSgl::Open);
}

void UITeamGuideSgl::Open()
{
	if (const Ref<UITeamGuideScript> window = UIWindowSgl::Open())
		window->SetDisplay();
}

void UITeamGuideScript::SetDisplay()
{
	CancelAllCalls();
	DoStep(0);
	if (mAnimator)
		mAnimator->Play("animation");
}

void UITeamGuideScript::DoStep(int iStep)
{
	const TeamStep *step = std::ranges::find(steps, iStep, &TeamStep::step);
	if (step == std::end(steps))
		return;
	mGuideStep = iStep;
	if (step->left)
		mLabelLeftScore->SetText(step->left);
	if (step->right)
		mLabelRightScore->SetText(step->right);
	mLabelOnClick->GetObject().SetActive(false);
	mScoreObj->SetActive(iStep > 0);
	mLabelDetail->SetText(TextOf(step->text));
	guideVoice::Say(step->voice);
}

void UITeamGuideScript::OnStep3CallBack()
{
	CancelCalls<&UITeamGuideScript::SetScore>();
	CallEvery<&UITeamGuideScript::SetScore>(0, fTime);
}

void UITeamGuideScript::SetScore()
{
	const int score = TryReadInt(mLabelRightScore->Text()).value_or(0);
	if (score < HighestScore)
		mLabelRightScore->SetText(ToText(score + 1));
}

void UITeamGuideScript::OnSetLabel()
{
	mLabeltext1->GetObject().SetActive(true);
}

void UITeamGuideScript::OnFinishAnimationClick()
{
	UITeamGuideSgl::Hidden();
	guideVoice::BeQuiet();
}

void UITeamGuideScript::OnCloseEvent()
{
	if (mGuideClick)
		UITeamGuideSgl::Hidden();
}
