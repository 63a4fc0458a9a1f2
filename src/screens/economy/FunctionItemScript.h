#pragma once

#include "engine/Component.h"

class Label;
class Sprite;

// A place of the game to go to, by its picture and name. See CoinInfoPanel::ShowTask.
class FunctionItemScript : public Component {
public:
	// False when there is no such place.
	bool SetDisplay(int iFunctionID);
	void OnFunctionItemClick();

private:
	// Filled in by the template.
	Ref<Sprite> mSpriteFunctionIcon;
	Ref<Label> mLabelFunctionName;

	int mFunctionID = 0;

	DESCRIBED(FunctionItemScript, Component)
};
