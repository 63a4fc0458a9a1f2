#pragma once

#include "engine/Component.h"

class Label;
class Sprite;

// A button that leads to a place of the game, with the place's picture and name (CoinInfoPanel::ShowTask).
class FunctionItemScript : public Component {
public:
	// Returns false when there is no such place.
	bool SetDisplay(int iFunctionID);
	void OnFunctionItemClick();

private:
	// Filled in by the template.
	Ref<Sprite> mSpriteFunctionIcon;
	Ref<Label> mLabelFunctionName;

	int mFunctionID = 0;

	DESCRIBED(FunctionItemScript, Component)
};
