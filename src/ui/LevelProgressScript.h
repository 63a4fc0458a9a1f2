#pragma once

#include "engine/Component.h"

class Label;
class ProgressBar;

// The player's level over the board, with the experience gathered within it. The island has a level of its own.
class LevelProgressScript : public Component {
public:
	// Shows the level and experience that the board has counted.
	void SetDisplay();
	// An icon has landed with its share of a gain. The board counted the whole gain when the icons set out.
	void AddExp(int iAddExp);

	// The place that experience flies to.
	Ref<Object> Crown() const;

protected:
	void OnStart() override;

private:
	void Show();

	// Filled in by the template.
	bool isInstance = false; // the level of the island
	Ref<Label> mLabelLevel;
	Ref<Label> mLabelExp;
	Ref<ProgressBar> mSpriteProgress;

	int mExp = 0;

	DESCRIBED(LevelProgressScript, Component)
};
