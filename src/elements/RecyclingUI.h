#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

#include <string>

class WorldText;

// What the merchants say over something that they buy: its name, and a button with the gold that it brings.
class RecyclingUI : public Component {
public:
	void Show(const std::string &name, const std::string &action, int gold, Handler<> onClick);

private:
	void OnBtnClick();

	Ref<WorldText> mTitleText;
	Ref<WorldText> mButtonText;
	Ref<WorldText> mGoldText;
	Handler<> mBtnEvent;

	DESCRIBED(RecyclingUI, Component)
};
