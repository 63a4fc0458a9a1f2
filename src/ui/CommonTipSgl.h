#pragma once

#include "engine/Component.h"
#include "windows/UIWindowSgl.h"

class Label;
class Widget;
struct ShopItemInfo;

// Tells what a reward is, beside the finger that rests on its cell. It closes when the finger lifts.
class CommonTipScript : public Component {
public:
	void RefreshUI(const ShopItemInfo &item);

protected:
	void OnFrame() override;

private:
	void MoveBesideFinger();

	// Filled in by the template.
	Ref<Object> mRoot;
	Ref<Widget> mBg; // around the text, which stands in the middle of the root
	Ref<Label> mLabelContext;

	DESCRIBED(CommonTipScript, Component)
};

// Opened by the cells that show rewards (VornBagItemScript).
class CommonTipSgl : public UIWindowSgl<CommonTipSgl, CommonTipScript> {
public:
	static void Open(const ShopItemInfo &item);

	DESCRIBED(CommonTipSgl, WindowOpener)
};
