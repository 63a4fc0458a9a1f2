#pragma once

#include "engine/Component.h"
#include "windows/PendingJump.h"

#include <string_view>

class Grid;
class Label;
class ProgressBar;
class UITextureInfo;

// What an item is, how many the player has, where it comes from and what it is for. See CoinInfoPanelSgl.
class CoinInfoPanel : public Component {
public:
	// With a number that somebody else has counted, or as many as the player has.
	void Open(int iItemID, bool isMoreTips, int curNum = 0);
	void Close();

	// Leaves all windows and goes where something is to be had or to be done: a shop, the settings, a thing on the
	// board. The places are numbered as in the table "FunctionOpen". Answers what it shows on the board, if it does.
	static Ref<Object> JumpToFunction(int iFunctionID);
	// The same for a task, and a finger shows what to do there until the player acts. What makes a wanted element is
	// combined.
	static void ShowTask(int iFunctionID, int wanted = 0);
	// For a task to open this land.
	static void ShowLand(int area);
	// The same once the player is back on the home screen.
	static void AddJumpToFunction(int iFunctionID) { pendingJump = iFunctionID; }
	static void ExecuteJumpToFunction();
	// Whether the player has come far enough for a place. It may say what is missing.
	static bool isFuncitonOpen(int functionOpenID, bool isTips);

private:
	void InstantiateFunctionItem(std::string_view functions, Grid &grid);

	// Filled in by the template.
	Ref<Label> mLabelTips;
	Ref<Label> mLabelLv;
	Ref<ProgressBar> mProgressBar; // for what the player can only have so much of
	Ref<UITextureInfo> mTextureInfo;
	Ref<Object> mFunctionOpenItemPrefab;
	Ref<Grid> mSourceGrid;
	Ref<Grid> mUseGrid;

	DESCRIBED(CoinInfoPanel, Component)
};
