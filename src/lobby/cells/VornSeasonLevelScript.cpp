#include "lobby/cells/VornSeasonLevelScript.h"

#include "config/CommonTexts.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"

DESCRIBE(VornSeasonLevelScript, mLabelSeasonPointLevel, mSpriteSeasonPointLevel, mHideStar, mStarGrid,
	mSpriteSeasonStars, mSpriteSeasonGoldStars, mProgressBar, mLabelPoint)

void VornSeasonLevelScript::SetDisplay(int iSeasonPoints, bool bIsAnimation, bool isUpLevel)
{
	CancelCalls<&VornSeasonLevelScript::OnPlayStarAnimation>();
	for (const Ref<Sprite> &star : mSpriteSeasonStars)
		star->GetObject().SetActive(true);
	const PlayerFactory &levels = PlayerFactory::GetInstance();
	const int level = levels.GetPlayerSeasonPointLevelByNum(iSeasonPoints);
	mLabelSeasonPointLevel->SetText(ToText(level));
	const auto &row = levels.GetSeasonPointLevelItemByLevel(level);
	if (!row)
		return;
	ShowWay(iSeasonPoints, row->mSeasonPointNum, levels.GetSeasonPointLevelItemByLevel(level + 1)->mSeasonPointNum);
	mSpriteSeasonPointLevel->SetSprite(row->mSeasonIcon);
	mIsUpLevel = isUpLevel;
	if (bIsAnimation)
		AnimateStars(row->mStarLevel);
	else
		ShowStars(row->mStarLevel);
	if (mStarGrid)
		mStarGrid->LayOut();
}

// Shows the points on the way to the next level. The last level ends where it begins.
void VornSeasonLevelScript::ShowWay(int points, int begin, int end)
{
	if (!mLabelPoint || !mProgressBar)
		return;
	const bool isLast = begin == end;
	mLabelPoint->SetText(
		isLast ? TextOf(CommonText::HighestLevel) : ToText(points - begin) + "/" + ToText(end - begin));
	mProgressBar->SetValue(isLast ? float(points) / begin : float(points - begin) / (end - begin));
}

void VornSeasonLevelScript::ShowStars(int won)
{
	for (const Ref<Sprite> &star : mSpriteSeasonGoldStars)
		star->GetObject().SetActive(false);
	for (int i = 0; i < int(mSpriteSeasonStars.size()); i++) {
		mSpriteSeasonStars[i]->SetSprite(i < won ? "achieve_star_on" : "achieve_star_off");
		mSpriteSeasonStars[i]->GetObject().SetActive(i < won || !mHideStar);
	}
}

// When a level is lost, no golden star is hidden.
void VornSeasonLevelScript::AnimateStars(int won)
{
	for (int i = 0; i < int(mSpriteSeasonGoldStars.size()); i++) {
		if (i < won - 1 || mIsUpLevel)
			mSpriteSeasonGoldStars[i]->GetObject().SetActive(i < won - 1);
		if (i >= won && i < int(mSpriteSeasonStars.size()))
			mSpriteSeasonStars[i]->GetObject().SetActive(false);
	}
	if (won < 1 || won > int(mSpriteSeasonGoldStars.size()))
		return;
	mStarAnimator = mSpriteSeasonGoldStars[won - 1]->GetObject().Get<Animator>();
	CallLater<&VornSeasonLevelScript::OnPlayStarAnimation>(1);
}

void VornSeasonLevelScript::OnPlayStarAnimation()
{
	if (!mStarAnimator)
		return;
	if (!mIsUpLevel)
		return LogInfo("Level drop!");
	mStarAnimator->GetObject().SetActive(true);
	mStarAnimator->Play("SkillTree");
}
