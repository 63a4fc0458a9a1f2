#pragma once

#include "windows/FenroUI.h"

class Grid;
class Label;
class UIRichText;
class VornBagItemScript;

namespace QVGame {
struct AchievementItem;
}

// What a main task is about: how far it is, what it gives, and how it is done. That is a text, or the chain of the
// wanted element.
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
	Ref<Object> mPanel; // of the elements
	Ref<Object> mItemObj;
	Ref<Grid> mBottomGrid;
	Ref<UIRichText> mLabelDes;

	int mFunction = 0; // where it is done
	int mWanted = 0;   // the element that it asks for, if it does
	int mLand = 0;     // the area that it wants to be opened, if it does

	DESCRIBED(FenroTaskInfoScript, FenroUI)
};
