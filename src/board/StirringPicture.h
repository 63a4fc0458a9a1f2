#pragma once

#include "engine/MeshRenderer.h"

// A cloud or a treetop over closed land. Every now and then a breeze passes over the land; then it sways once to each
// side, a little earlier or later and more or less than those beside it, and rests again.
class StirringPicture : public MeshRenderer {
public:
	Vec2 drift{0.06f, 0.04f};    // how far to each side, and up, in its own size
	Vec2 breath{0.02f, -0.015f}; // by what part it becomes wider and higher
	bool isSheltered = false;    // no breeze comes there

protected:
	void OnDraw(const DrawContext &context) override;

	DESCRIBED(StirringPicture, MeshRenderer)
};
