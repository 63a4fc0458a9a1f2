#pragma once

#include "engine/Component.h"

class Label;
class ScaleTween;

// Shows that the game is connecting: a bar that fills by itself, and its percentage.
class UILoginNetScript : public Component {
protected:
	void OnEnabled() override;
	void OnFrame() override;

private:
	// Filled in by the template.
	Ref<ScaleTween> mTweenScale;
	Ref<Label> mLabel;

	DESCRIBED(UILoginNetScript, Component)
};
