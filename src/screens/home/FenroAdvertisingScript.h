#pragma once

#include "windows/FenroUI.h"

#include <vector>

class ActorAI;
class Label;
class UITextureInfo;

// The window that offers the elements in a balloon: the player gets one of them for a video. The balloon gets the
// answer by EVENT_WATCH_ADS_FINISH; a window that closes without an answer says no.
class FenroAdvertisingScript : public FenroUI {
public:
	static void Open(Ref<ActorAI> actor, const std::vector<int> &iBlockIDList);

	void CloseUI() override;

protected:
	void OnCreated() override;
	void OnDestroyed() override { Answer(false); }

private:
	void Show(Ref<ActorAI> actor, const std::vector<int> &iBlockIDList);
	void OnAdvertisingClick(int index);
	void HandleAdWatchedEvent() { isWatched = mIsWatching; }
	void HandleAdCloseEvent();
	void AdSuccess();
	void Answer(bool isWon);

	Ref<ActorAI> mActorAI; // the balloon; null once it has its answer
	int mIndex = 0;        // the index of the element that is wanted
	bool mIsWatching = false;
	bool isWatched = false;

	// One for each element that is offered; those that are left over are hidden.
	std::vector<Ref<Object>> mItems;
	std::vector<Ref<UITextureInfo>> mTextureInfos;
	std::vector<Ref<Label>> mLabelNames;
	std::vector<Ref<Object>> mBtnObj;
	std::vector<Ref<Object>> mLabelLoading;

	DESCRIBED(FenroAdvertisingScript, FenroUI)
};
