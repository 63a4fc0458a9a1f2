#pragma once

#include "engine/Component.h"

#include <vector>

struct AtlasSprite;

// Shows sprites one after another on the sprite beside it.
class SpriteAnimation : public Component {
public:
	std::vector<const AtlasSprite *> sprites;
	float rate = 12; // sprites a second
	bool isLooping = true;

	void Play() { SetEnabled(true); }
	// Back to the first sprite.
	void Reset();

protected:
	void OnAnimate() override;

private:
	void Show();

	float mPassed = 0; // in sprites

	DESCRIBED(SpriteAnimation, Component)
};
