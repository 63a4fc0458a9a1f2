#pragma once

#include "garden/rules/Cell.h"
#include "windows/FenroUI.h"

#include <vector>

class Grid;
class UITextureInfo;

// Asks before a chest of the board is opened, and shows what may be in it.
class FenroChestMessageBoxScript : public FenroUI {
public:
	// To be called when the player taps the chest. Opens at once, also while a tag hangs beside the board. While a
	// window is open, the box waits in the queue, and comes only once, however often the player has tapped.
	static void OpenTask(Ref<Object> chestObj, const std::vector<int> &elementIdList);
	static void Open(Ref<Object> chestObj, const std::vector<int> &elementIdList);
	static void Close() { UIRootCacheManager::Close<FenroChestMessageBoxScript>(); }
	// The place that the tutorial points at. The origin while the box is closed.
	static Vec3 GetOpenBtn();

	void OnCloseAnimation() override;

private:
	void SetDisplay(Ref<Object> chestObj, const std::vector<int> &elementIdList);
	void ShowName(int element);
	void OnCheckGuide();
	void OnOpenChectClick();

	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfoChest;
	Ref<Object> mItem;
	Ref<Grid> mGrid;
	Ref<Object> mPanel;
	Ref<Object> mOpenBtn;

	Cell mPlace;               // of the chest: after a lost connection, the board has a new block for it
	bool isClickBlock = false; // the player wants to open it

	DESCRIBED(FenroChestMessageBoxScript, FenroUI)
};
