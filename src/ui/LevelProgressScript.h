#pragma once

#include "engine/Component.h"

class Label;
class ProgressBar;

// The player's level on the home screen, with the experience gathered within it.
class LevelProgressScript : public Component {
public:
	// What the board has counted.
	void SetDisplay();
	// An icon has landed with its share; the bar may run ahead of the board until all have.
	void AddExp(int iAddExp);

	// Where experience flies to.
	Ref<Object> Crown() const;

protected:
	void OnStart() override { SetDisplay(); }

private:
	void Show();

	Ref<Label> mLabelLevel;
	Ref<Label> mLabelExp;
	Ref<ProgressBar> mSpriteProgress;
	int mExp = 0;

	DESCRIBED(LevelProgressScript, Component)
};
