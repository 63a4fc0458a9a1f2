#pragma once

#include "windows/FenroUI.h"

class ActorAI;
class Label;
class UITextureInfo;

// The window that offers the element in a bubble for diamonds. The first purchase of each element costs half. The
// bubble gets the answer by EVENT_ELEMENT_BUY_FINISH; a window that closes without an answer says no.
class FenroElementBuyScript : public FenroUI {
public:
	static void Open(int elementId, int diamonds, Ref<ActorAI> bubble);

	void CloseUI() override;

protected:
	void OnDestroyed() override { SayNo(); }

private:
	void Show(int elementId, int diamonds, Ref<ActorAI> bubble);
	void OnElementBuyClick();
	void HandlePaid(bool isPaid);
	void SayNo();

	int mDiamond = 0;
	int mNumber = 0;       // the bubble's number, which stays the same when the board is loaded again
	Ref<ActorAI> mActorAI; // the bubble; null once it has its answer

	Ref<Object> mPreferentialObj;
	Ref<UITextureInfo> mTextureInfo;
	Ref<Label> mLabelName;
	Ref<Label> mLabelDiamond;

	DESCRIBED(FenroElementBuyScript, FenroUI)
};
