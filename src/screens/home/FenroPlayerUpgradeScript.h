#pragma once

#include "windows/FenroUI.h"

#include <string>

class Grid;
class Label;

// The window about a new level: shows its rewards and, on a second page, the orders that it brings.
class FenroPlayerUpgradeScript : public FenroUI {
public:
	// Opens as soon as no other window is open; the player has the rewards at once. The home map and the islands each
	// have their own level.
	static void OpenTask(int level, bool isMainGame);
	static void Close() { UIRootCacheManager::Close<FenroPlayerUpgradeScript>(); }

	void CloseUI() override;

private:
	enum FenroPlayerUpgradeState { FenroPlayerUpgradeState_ShowPlayerLevel, FenroPlayerUpgradeState_ShowUnLock };

	void Show(int level, bool isMainGame);
	void FlyRewards();
	void OnColseClick();
	void ShowNewOrders();

	// Filled in by the template.
	Ref<Label> mLabelPlayerLevel;
	Ref<Object> mRewardItemPrefab;
	Ref<Grid> mGrid;
	Ref<Object> mPlayerUpgradeObj;
	Ref<Object> mUnLockNewOrderObj;

	FenroPlayerUpgradeState type = FenroPlayerUpgradeState_ShowPlayerLevel;
	int iCurrentPlayerLevel = 1;
	bool mIsMainGame = true;

	DESCRIBED(FenroPlayerUpgradeScript, FenroUI)
};
