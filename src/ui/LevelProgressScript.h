#pragma once

#include "engine/Component.h"

class Label;
class ProgressBar;

// Shows the player's level, over the board, with the experience that he has gathered on this level. The island has a
// level of its own.
class LevelProgressScript : public Component {
public:
	// Shows the level and experience that the board has counted.
	void SetDisplay();
	// Adds the experience of an icon that has landed here. The board counted the whole gain when the icons set out, and
	// it may be shown already.
	void AddExp(int iAddExp);

	// Returns the crown, to which icons of experience fly.
	Ref<Object> Crown() const;

protected:
	void OnStart() override;

private:
	int Gathered() const;
	void Show();

	// Filled in by the template.
	bool isInstance = false; // whether this is the level of the island
	Ref<Label> mLabelLevel;
	Ref<Label> mLabelExp;
	Ref<ProgressBar> mSpriteProgress;

	int mExp = 0;

	DESCRIBED(LevelProgressScript, Component)
};
