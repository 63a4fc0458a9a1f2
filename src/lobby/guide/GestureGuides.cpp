#include "lobby/guide/GestureGuides.h"

#include "config/TextOf.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "lobby/BattleTexts.h"
#include "lobby/Lobby.h"
#include "login/CurrentBattle.h"

#include <algorithm>
#include <iterator>

DESCRIBE(UIGuide, mButtonOKLabel, mLeftLabel, mRightLabel, mTitleLabel, mLeftObj, mRightLine, mRightLine1, mLeftBtn,
	mRightBtn, mCloseBtn, mGuideClickObj, mAnimator, OnLeftGuideBtnClick, OnRightGuideBtnClick, OnClickEvent)
DESCRIBE(UIGuideSgl)
DESCRIBE(UISkillGuide, mButtonOKLabel, mLeftLabel, mRightLabel, mTitleLabel, OnClickEvent)
DESCRIBE(UISkillGuideSgl)

namespace {
constexpr std::string_view MoveAndShoot = "animation", UseSkill = "animation2";
constexpr std::string_view movements[] = {MoveAndShoot, UseSkill};

void Fill(const Ref<Label> &label, int text)
{
	if (label)
		label->SetText(TextOf(text));
}

const LobbyDoor gestures(61701, [] { UIGuideSgl::Open(MoveAndShoot); });
const LobbyDoor skills(61702, &UISkillGuideSgl::Open);
}

void UIGuideSgl::Open(std::string_view strAnimationName)
{
	if (const Ref<UIGuide> window = UIWindowSgl::Open())
		window->SetDisplay(strAnimationName);
}

void UIGuide::SetDisplay(std::string_view strAnimationName)
{
	const bool isInBattle = currentBattle->isGuidePending && !currentBattle->isGuideOver;
	for (const Ref<Object> &button : {mLeftBtn, mRightBtn, mCloseBtn})
		button->SetActive(!isInBattle);
	mGuideClickObj->SetActive(false);
	CancelCalls<&UIGuide::GuideClickObjShow>();
	if (isInBattle)
		CallLater<&UIGuide::GuideClickObjShow>(2);

	const bool isSkill = strAnimationName == UseSkill;
	iPlayGuideIndex = int(std::ranges::find(movements, strAnimationName) - movements) % int(std::size(movements));
	Fill(mTitleLabel, battleText::KEY_GUESTURE);
	Fill(mButtonOKLabel, battleText::KEY_SETTINGS_OK);
	Fill(mLeftLabel, battleText::KEY_LEFT_MOVE);
	Fill(mRightLabel, isSkill ? battleText::KEY_GUIDE_SKILL_DES : battleText::KEY_RIGHT_FIRE);
	mLeftObj->SetActive(!isSkill);
	mRightLine->SetActive(!isSkill);
	mRightLine1->SetActive(isSkill);
	mAnimator->Play(strAnimationName);
}

void UIGuide::GuideClickObjShow()
{
	mGuideClickObj->SetActive(true);
}

void UIGuide::Turn(int by)
{
	const int count = std::size(movements);
	SetDisplay(movements[(iPlayGuideIndex + by + count) % count]);
}

void UIGuide::OnClickEvent()
{
	UIGuideSgl::PopHidden();
}

void UISkillGuideSgl::Open()
{
	if (const Ref<UISkillGuide> window = UIWindowSgl::Open())
		window->SetDisplay();
}

void UISkillGuide::SetDisplay()
{
	Fill(mButtonOKLabel, battleText::KEY_SETTINGS_OK);
	Fill(mLeftLabel, battleText::KEY_LEFT_MOVE);
	Fill(mRightLabel, battleText::KEY_RIGHT_FIRE);
	Fill(mTitleLabel, battleText::KEY_GUESTURE);
}

void UISkillGuide::OnClickEvent()
{
	UISkillGuideSgl::PopHidden();
}
