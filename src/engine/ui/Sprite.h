#pragma once

#include "engine/ui/Widget.h"

#include <string_view>

struct AtlasSprite;

// A picture of an atlas on the screens: buttons, frames, bars, icons. Without a size of its own it is as large as the
// picture; with one it is stretched, its borders keeping their width.
class Sprite : public Widget {
public:
	const AtlasSprite *sprite = nullptr;
	float fill = 1; // how much of it shows, from the left
	bool isGrey = false;

	// An empty or unknown name shows nothing.
	void SetSprite(std::string_view name);
	std::string_view SpriteName() const;
	void UseOwnSize() { SetSize({0, 0}); }
	Vec2 Size() const override;

protected:
	void OnDraw(const DrawContext &context) override;

	DESCRIBED(Sprite, Widget)
};
