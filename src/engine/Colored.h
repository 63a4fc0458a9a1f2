#pragma once

#include "engine/Math.h"

class Object;

// The interface of components that have a colour: widgets, panels, sprites, texts and pictures of the board. Tweens and
// animations tint and fade all of them through it.
class Colored {
public:
	virtual ~Colored() = default;

	virtual Color GetColor() const = 0;
	virtual void SetColor(Color newColor) = 0;

	// Returns the first component of the object that has a colour, or null.
	static Colored *On(const Object &object);
};
