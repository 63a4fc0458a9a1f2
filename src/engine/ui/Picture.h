#pragma once

#include "engine/draw/Texture.h"
#include "engine/ui/Widget.h"

// A whole texture on the screens, or a part of it. Without a size of its own it is as large as the texture.
class Picture : public Widget {
public:
	Rect part{0, 0, 1, 1}; // the part of the texture that is shown, from 0 to 1; beyond that the texture repeats

	const Texture &GetTexture() const { return texture; }
	// Shows a texture, or nothing when it is empty. Where colours and alpha come as two pictures, give both.
	void SetTexture(const Texture &colors, const Texture &alpha = {});

protected:
	void OnDraw(const DrawContext &context) override;
	Vec2 OwnSize() const override;

private:
	Texture texture;

	DESCRIBED(Picture, Widget)
};
