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
	Ref<ScaleTween> mTweenScale; // filled in by the template
	Ref<Label> mLabel;

	DESCRIBED(UILoginNetScript, Component)
};
