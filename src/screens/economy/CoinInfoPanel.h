#pragma once

#include "engine/Component.h"
#include "windows/PendingJump.h"

#include <string_view>

class Grid;
class Label;
class ProgressBar;
class UITextureInfo;

// The window about an item: what it is, how many the player has, where it comes from and what it is for.
// CoinInfoPanelSgl opens it.
class CoinInfoPanel : public Component {
public:
	// `curNum` is the number to show; 0: as many as the player has.
	void Open(int iItemID, bool isMoreTips, int curNum = 0);
	void Close();

	// Closes all windows and leads the player to a place of the game: a shop, the settings, something on the board. The
	// table "FunctionOpen" has the numbers of the places. Returns the object that is shown on the board; null when
	// there is none.
	static Ref<Object> JumpToFunction(int iFunctionID);
	// Leads the player to a place for a task: a finger also shows what to do there, until the player acts. With
	// `wanted`, the finger shows how to make that element.
	static void ShowTask(int iFunctionID, int wanted = 0);
	// Leads the player to the area that a task asks him to open.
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
