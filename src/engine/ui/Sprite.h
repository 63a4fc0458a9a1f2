#pragma once

#include "engine/ui/Widget.h"

#include <string_view>

struct AtlasSprite;

// A picture of an atlas on the screens: buttons, frames, bars, icons. Stretched it keeps the width of its borders.
class Sprite : public Widget {
public:
	float fill = 1; // the part of the sprite that is shown, from the left

	// An empty or unknown name shows nothing.
	void SetSprite(std::string_view name);
	std::string_view SpriteName() const;
	// Makes the widget as large as the picture that it shows now.
	void UseOwnSize() { SetSize(OwnSize()); }

protected:
	void OnDraw(const DrawContext &context) override;
	Vec2 OwnSize() const override;

private:
	const AtlasSprite *sprite = nullptr;

	DESCRIBED(Sprite, Widget)
};
