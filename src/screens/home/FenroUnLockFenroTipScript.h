#pragma once

#include "windows/FenroUI.h"

#include <vector>

class Label;

// The window that shows which elements a block needs, with a tick at those that the player has found.
class FenroUnLockFenroTipScript : public FenroUI {
public:
	// `level` is the level that is needed as well; 0 when the player has reached it.
	static void Open(const std::vector<int> &elements, int level = 0);
	static void Close() { UIRootCacheManager::Close<FenroUnLockFenroTipScript>(); }

private:
	void SetDisplay(const std::vector<int> &elements, int level);
	void OnFindClick();

	// Filled in by the template.
	Ref<Object> mGridObj; // with the places "Item0", "Item1" ...
	Ref<Label> mLabelDes;
	Ref<Object> mFindObj; // the button that shows how the first missing one is made

	int mMissing = 0;

	DESCRIBED(FenroUnLockFenroTipScript, FenroUI)
};
