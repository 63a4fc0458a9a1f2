#pragma once

#include "windows/UIWindowSgl.h"

#include <string>
#include <vector>

class Animator;
class Label;
class Sprite;
class VornSeasonLevelScript;

// Two windows about the season of the battles.

// Tells the player that he has won or lost a level of the season.
class VornUpSeasonLevelScript : public Component {
public:
	void Open(int iSeasonPoints, bool IsUpLevel);
	void OnCloseEvent();

private:
	void SetCloseValue() { bIsCanClose = true; }

	// Filled in by the template.
	Ref<VornSeasonLevelScript> mSeasonLevel;
	Ref<Animator> mRoot;
	Ref<Label> mLableText;

	bool bIsCanClose = false; // true 2 seconds after the opening, when the player has seen the level

	DESCRIBED(VornUpSeasonLevelScript, Component)
};

class VornUpSeasonLevelSgl : public UIWindowSgl<VornUpSeasonLevelSgl, VornUpSeasonLevelScript> {
public:
	static void Open(int iSeasonPoints, bool IsUpLevel);

	DESCRIBED(VornUpSeasonLevelSgl, WindowOpener)
};

// Shows the rewards that the player's level brings at the end of the season, those of the next level, and on a second
// page the rules.
class VornSeasonRewardView : public Component {
public:
	void Open();
	static std::string GetAwardUnitIcon(int iPropID);

	void OnCloseClick();
	void OnRuleHelpClick() { ShowRules(true); }
	void OnHelpClose() { ShowRules(false); }

protected:
	void OnCreated() override;

private:
	void ShowSeason(int points, int secondsLeft);
	void ShowRules(bool isShown);

	// Filled in by the template. A reward has a label and a sprite; each row has room for three.
	std::vector<Ref<Label>> mLabelRewards, mLabelNextRewards;
	std::vector<Ref<Sprite>> mSpriteRewards, mSpriteNextRewards;
	Ref<Object> mCurrentRewardObj, mMaxLevelObj, mNextLevelObj;
	Ref<Label> mLabelFinishLeftTime;
	Ref<VornSeasonLevelScript> mSeasonLevel;
	Ref<Animator> mRoot;
	Ref<Object> mPage1, mPage2;
	Ref<Label> mLabelSeasonNameLoc;

	Vec3 mPlaceOfRewards{0}, mPlaceOfNext{0}; // where the two rows of rewards lie when they have one reward each

	DESCRIBED(VornSeasonRewardView, Component)
};

class VornSeasonRewardViewSgl : public UIWindowSgl<VornSeasonRewardViewSgl, VornSeasonRewardView> {
public:
	static void Open();

	DESCRIBED(VornSeasonRewardViewSgl, WindowOpener)
};
