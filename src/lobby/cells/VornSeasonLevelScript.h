#pragma once

#include "engine/Component.h"

#include <vector>

class Animator;
class Grid;
class Label;
class ProgressBar;
class Sprite;

// Shows how far a player has come in a season: his level with its picture and stars, and the progress to the next
// level. Used in rankings and in the windows about the season.
class VornSeasonLevelScript : public Component {
public:
	// With `bIsAnimation`, the last star appears a second later, if the level has gone up.
	void SetDisplay(int iSeasonPoints, bool bIsAnimation = false, bool isUpLevel = true);

private:
	void ShowWay(int points, int begin, int end);
	void ShowStars(int won);
	void AnimateStars(int won);
	void OnPlayStarAnimation();

	// Filled in by the template.
	Ref<Label> mLabelSeasonPointLevel;
	Ref<Sprite> mSpriteSeasonPointLevel;
	bool mHideStar = false; // whether stars that are not won are hidden
	Ref<Grid> mStarGrid;
	std::vector<Ref<Sprite>> mSpriteSeasonStars;
	std::vector<Ref<Sprite>> mSpriteSeasonGoldStars; // over the other stars, for the animation
	Ref<ProgressBar> mProgressBar;
	Ref<Label> mLabelPoint;

	bool mIsUpLevel = true;
	Ref<Animator> mStarAnimator; // the animator of the last star

	DESCRIBED(VornSeasonLevelScript, Component)
};
