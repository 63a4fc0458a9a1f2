#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

class LocLabelScript;
class WorldText;

// The panel over an element that the merchants buy: its name, and a button with the gold that they pay.
class RecyclingUI : public Component {
public:
	void Show(int name, int action, int gold, Handler<> onClick);

private:
	void OnBtnClick();

	Ref<LocLabelScript> mTitleText;
	Ref<LocLabelScript> mButtonText;
	Ref<WorldText> mGoldText;
	Handler<> mBtnEvent;

	DESCRIBED(RecyclingUI, Component)
};
