#pragma once

#include "engine/draw/Texture.h"
#include "engine/ui/Widget.h"

// A whole texture on the screens, or a part of it. Without a size of its own it is as large as the texture.
class Picture : public Widget {
public:
	Rect part{0, 0, 1, 1}; // what shows of it, from 0 to 1; it repeats beyond

	const Texture &GetTexture() const { return texture; }
	// None clears it. Where colours and alpha come as two pictures, give both.
	void SetTexture(const Texture &colors, const Texture &alpha = {});

protected:
	void OnDraw(const DrawContext &context) override;
	Vec2 OwnSize() const override;

private:
	Texture texture;

	DESCRIBED(Picture, Widget)
};
