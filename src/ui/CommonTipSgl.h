#pragma once

#include "engine/Component.h"
#include "windows/UIWindowSgl.h"

class Label;
class Widget;
struct ShopItemInfo;

// A tip beside the finger that rests on the cell of a reward: says what the reward is. The tip closes when the finger
// lifts.
class CommonTipScript : public Component {
public:
	void RefreshUI(const ShopItemInfo &item);

protected:
	void OnFrame() override;

private:
	void MoveBesideFinger();

	// Filled in by the template.
	Ref<Object> mRoot;
	Ref<Widget> mBg; // the frame around the text, in the middle of mRoot
	Ref<Label> mLabelContext;

	DESCRIBED(CommonTipScript, Component)
};

// Opens the tip. The cells that show rewards do so when they are touched (VornBagItemScript).
class CommonTipSgl : public UIWindowSgl<CommonTipSgl, CommonTipScript> {
public:
	static void Open(const ShopItemInfo &item);

	DESCRIBED(CommonTipSgl, WindowOpener)
};
