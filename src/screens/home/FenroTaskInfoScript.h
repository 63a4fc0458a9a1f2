#pragma once

#include "windows/FenroUI.h"

class Grid;
class Label;
class UIRichText;
class VornBagItemScript;

namespace QVGame {
struct AchievementItem;
}

// The window about a main task: shows how far it is, what it gives, and how it is done. The last is a text, or the
// chain of the wanted element.
class FenroTaskInfoScript : public FenroUI {
public:
	static void Open(int iAchievementID, int iCurProgress);
	static void Close() { UIRootCacheManager::Close<FenroTaskInfoScript>(); }

private:
	void Show(const QVGame::AchievementItem &row, int iCurProgress);
	std::string LevelOfLand() const;
	void ShowSeries(const std::string &wanted);
	void OnFindClick();

	// Filled in by the template.
	Ref<VornBagItemScript> mBagItem;
	Ref<Label> mLabelName;
	Ref<Label> mLabelNum;
	Ref<Object> mRewardObj;
	Ref<Grid> mRewardGrid;
	Ref<Object> mPanel; // the list with the elements of the chain
	Ref<Object> mItemObj;
	Ref<Grid> mBottomGrid;
	Ref<UIRichText> mLabelDes;
	Ref<Object> mFind; // not shown for a task that is done

	int mFunction = 0; // the place where the task is done, a row of the table "FunctionOpen"
	int mWanted = 0;   // the element that the task asks for; 0: none
	int mLand = 0;     // the area that the task wants to be opened; 0: none

	DESCRIBED(FenroTaskInfoScript, FenroUI)
};
