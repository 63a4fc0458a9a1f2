#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class AlphaTween;
class ScaleTween;

// A mark that shows for a moment where the player has aimed: one look for a target, another for a place beside it.
class UIClick : public Component {
public:
	void ShowClick(bool bFire, Vec3 pos);

private:
	// Filled in by the template.
	Ref<Object> mClick, mClickMask;
	Ref<ScaleTween> mTweenScale;
	Ref<AlphaTween> mTweenAlpha;

	DESCRIBED(UIClick, Component)
};
