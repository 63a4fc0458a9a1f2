#pragma once

#include "records/gs_shared.h"
#include "windows/FenroUI.h"

class Grid;
class VornBagItemScript;

namespace QVGame {
struct AchievementItem;
}

// The window that celebrates a main task that is done, and shows what it gives.
class FenroTaskFinishScript : public FenroUI {
public:
	// Requests the reward from the server, and again if it refuses (Deal::insists). Then come the celebration, as soon
	// as no other window is open, and the tasks that follow.
	static void TakeReward(int task);
	static void OpenTask(int task);
	static void Close() { UIRootCacheManager::Close<FenroTaskFinishScript>(); }

	void CloseUI() override;
	void OnCloseAnimation() override;

private:
	void Show(int task);
	void BeginStory();
	void TellStory();
	void EndStory();
	void ShowContent();
	void Fill();
	void OnBack();

	// Filled in by the template.
	Ref<VornBagItemScript> mBagItem;
	Ref<Grid> mBottomGrid;
	Ref<Object> mBottomItem;
	Ref<Object> mEffectObj;

	RecordRef<QVGame::AchievementItem> mAchievementItem;

	DESCRIBED(FenroTaskFinishScript, FenroUI)
};
