#pragma once

#include "engine/Component.h"
#include "engine/PerRun.h"

class Label;
class ProgressBar;

// The player's level on the island, with the experience gathered within it.
class NewMapExpProgressScript : public Component {
public:
	// The level that was drawn last; 0 before the first time.
	inline static PerRun<int> iLevel;

	// What the board has counted.
	void SetDisplay();
	// An icon has landed with its share.
	void AddExp(int iAddExp);
	Ref<Object> Crown() const;

protected:
	void OnStart() override { SetDisplay(); }

private:
	int Show();

	// Filled in by the template.
	Ref<Label> mLabelLevel;
	Ref<Label> mLabelExp;
	Ref<ProgressBar> mSpriteProgress;

	int mExp = 0;

	DESCRIBED(NewMapExpProgressScript, Component)
};
