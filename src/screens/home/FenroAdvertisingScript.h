#pragma once

#include "windows/FenroUI.h"

#include <vector>

class ActorAI;
class Label;
class UITextureInfo;

// Offers the elements of a balloon, one of them for a video. The balloon hears the answer by EVENT_WATCH_ADS_FINISH; a
// window that closes without an answer says no.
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
	int mIndex = 0;        // of the element that is wanted
	bool mIsWatching = false;
	bool isWatched = false;

	// One for each element; the rest stays hidden.
	std::vector<Ref<Object>> mItems;
	std::vector<Ref<UITextureInfo>> mTextureInfos;
	std::vector<Ref<Label>> mLabelNames;
	std::vector<Ref<Object>> mBtnObj;
	std::vector<Ref<Object>> mLabelLoading;

	DESCRIBED(FenroAdvertisingScript, FenroUI)
};
