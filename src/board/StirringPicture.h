#pragma once

#include "engine/MeshRenderer.h"

// A cloud or a treetop over closed land. Every now and then a breeze passes over the land; then it sways once to each
// side, a little earlier or later and more or less than its neighbours, and rests again.
class StirringPicture : public MeshRenderer {
public:
	Vec2 drift{0.06f, 0.04f};    // how far it sways to each side, and up, as a part of its size
	Vec2 breath{0.02f, -0.015f}; // how much wider and higher it becomes meanwhile, as a part of its size
	bool isSheltered = false;    // whether it never moves

protected:
	void OnDraw(const DrawContext &context) override;

	DESCRIBED(StirringPicture, MeshRenderer)
};
