#pragma once

#include "engine/Component.h"

#include <vector>

class Animator;
class Grid;
class Label;
class ProgressBar;
class Sprite;

// How far somebody has come in a season: the level that their points make, its picture and stars, and the way to the
// next level. Rankings and the windows about the season have one.
class VornSeasonLevelScript : public Component {
public:
	// With an animation the last star comes a moment later, if the level has gone up.
	void SetDisplay(int iSeasonPoints, bool bIsAnimation = false, bool isUpLevel = true);

private:
	void ShowWay(int points, int begin, int end);
	void ShowStars(int won);
	void AnimateStars(int won);
	void OnPlayStarAnimation();

	// Filled in by the template.
	Ref<Label> mLabelSeasonPointLevel;
	Ref<Sprite> mSpriteSeasonPointLevel;
	bool mHideStar = false; // stars that are not won do not show at all
	Ref<Grid> mStarGrid;
	std::vector<Ref<Sprite>> mSpriteSeasonStars;
	std::vector<Ref<Sprite>> mSpriteSeasonGoldStars; // over the others, for the animation
	Ref<ProgressBar> mProgressBar;
	Ref<Label> mLabelPoint;

	bool mIsUpLevel = true;
	Ref<Animator> mStarAnimator; // of the star that comes last

	DESCRIBED(VornSeasonLevelScript, Component)
};
