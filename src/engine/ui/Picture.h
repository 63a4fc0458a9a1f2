#pragma once

#include "engine/draw/Texture.h"
#include "engine/ui/Widget.h"

// A whole texture on the screens, or a part of it. Without a size of its own it is as large as the texture.
class Picture : public Widget {
public:
	Texture texture;
	Rect part{0, 0, 1, 1}; // what shows of it, from 0 to 1
	bool isGrey = false;

	Vec2 Size() const override;

protected:
	void OnDraw(const DrawContext &context) override;

	DESCRIBED(Picture, Widget)
};
