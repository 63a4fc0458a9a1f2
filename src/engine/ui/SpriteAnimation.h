#pragma once

#include "engine/Component.h"

#include <vector>

struct AtlasSprite;

// Shows one picture after another in the Sprite of the same object.
class SpriteAnimation : public Component {
public:
	std::vector<const AtlasSprite *> sprites;
	float rate = 12; // sprites a second
	bool isLooping = true;

	void Play() { SetEnabled(true); }
	// Goes back to the first sprite.
	void Reset();

protected:
	void OnAnimate() override;

private:
	void Show();

	float mPassed = 0; // how much has been played, in sprites

	DESCRIBED(SpriteAnimation, Component)
};
