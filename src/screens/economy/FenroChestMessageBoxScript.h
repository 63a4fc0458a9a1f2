#pragma once

#include "garden/rules/Cell.h"
#include "windows/FenroUI.h"

#include <vector>

class Grid;
class UITextureInfo;

// The box that asks before a chest on the board is opened, and shows what may be in the chest.
class FenroChestMessageBoxScript : public FenroUI {
public:
	// To be called when the player taps the chest. Opens at once, even while a tag hangs beside the board. While a
	// window is open, the box waits in the queue, and comes only once, however often the player has tapped.
	static void OpenTask(Ref<Object> chestObj, const std::vector<int> &elementIdList);
	static void Open(Ref<Object> chestObj, const std::vector<int> &elementIdList);
	static void Close() { UIRootCacheManager::Close<FenroChestMessageBoxScript>(); }
	// Returns the place that the tutorial points at; the origin while the box is closed.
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

	Cell mPlace;               // the chest's place: after a lost connection, the board has a new block there
	bool isClickBlock = false; // whether the player wants to open the chest

	DESCRIBED(FenroChestMessageBoxScript, FenroUI)
};
