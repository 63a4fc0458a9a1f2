#pragma once

#include "engine/Math.h"

class Object;

// What can be tinted and faded, whatever it is: widgets, panels, sprites, texts and pictures of the board. Tweens and
// animations change it without knowing more.
class Colored {
public:
	virtual ~Colored() = default;

	virtual Color GetColor() const = 0;
	virtual void SetColor(Color newColor) = 0;

	// The first one on an object; null when there is none.
	static Colored *On(const Object &object);
};
