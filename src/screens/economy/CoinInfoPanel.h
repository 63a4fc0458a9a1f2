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
	// `curNum` is a number that the caller has counted; with 0 it is as many as the player has.
	void Open(int iItemID, bool isMoreTips, int curNum = 0);
	void Close();

	// Leaves all windows and goes where something is to be had or to be done: a shop, the settings, a thing on the
	// board. The places are numbered as in the table "FunctionOpen". Returns what it shows on the board, if anything.
	static Ref<Object> JumpToFunction(int iFunctionID);
	// The same for a task, and a finger shows what to do there until the player acts. With `wanted`, it shows how to
	// make that element.
	static void ShowTask(int iFunctionID, int wanted = 0);
	// The same for a task to open this area.
	static void ShowLand(int area);
	// Notes a place for ExecuteJumpToFunction, which goes there once. For code that first leads the player back to the
	// home screen; nothing uses it yet.
	static void AddJumpToFunction(int iFunctionID) { pendingJump = iFunctionID; }
	static void ExecuteJumpToFunction();
	// Whether the player has come far enough for a place. With `isTips` he is told what is missing.
	static bool isFuncitonOpen(int functionOpenID, bool isTips);

private:
	void InstantiateFunctionItem(std::string_view functions, Grid &grid);

	// Filled in by the template.
	Ref<Label> mLabelTips;
	Ref<Label> mLabelLv;
	Ref<ProgressBar> mProgressBar; // for items with a limit
	Ref<UITextureInfo> mTextureInfo;
	Ref<Object> mFunctionOpenItemPrefab;
	Ref<Grid> mSourceGrid;
	Ref<Grid> mUseGrid;

	DESCRIBED(CoinInfoPanel, Component)
};
