#pragma once

#include "records/gs_shared.h"
#include "ui/FenroUI.h"

class Grid;
class VornBagItemScript;

namespace QVGame {
struct AchievementItem;
}

// Celebrates a main task that is done, and shows what it gives.
class FenroTaskFinishScript : public FenroUI {
public:
	// As soon as no other window is open. The gold and the experience are the player's at once, and the tasks that
	// follow are announced after it.
	static void OpenTask(const GSProto::AchievementItem &task);
	static void Close() { UIRootCacheManager::Close<FenroTaskFinishScript>(); }

	void CloseUI() override;
	void OnCloseAnimation() override;

private:
	void Show(const GSProto::AchievementItem &task);
	void TellStory();
	void ShowContent();
	void Fill();
	void OnBack();

	// Filled in by the template.
	Ref<VornBagItemScript> mBagItem;
	Ref<Grid> mBottomGrid;
	Ref<Object> mBottomItem;
	Ref<Object> mEffectObj;

	RecordRef<QVGame::AchievementItem> mAchievementItem;
	bool isAnimationing = true; // until the player can close it

	DESCRIBED(FenroTaskFinishScript, FenroUI)
};
