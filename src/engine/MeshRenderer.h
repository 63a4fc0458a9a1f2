#pragma once

#include "engine/Renderer.h"

// A flat picture of the board: ground, element, cloud, mark. It is the texture of its material, one unit wide and high
// unless said otherwise, and lies on the ground with its right side towards x and its top towards z.
class MeshRenderer : public Renderer {
public:
	Vec2 size{1, 1};
	Vec2 pivot{0.5f, 0.5f};  // the point of the picture that lies at the object's place
	bool isStanding = false; // whether its top points towards y instead of z
	Vec2 repeat{1, 1};       // how often the texture is repeated to the right and upwards

protected:
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;
	Vec3 LocalUp() const override { return isStanding ? Vec3(0, 1, 0) : Vec3(0, 0, 1); }

	DESCRIBED(MeshRenderer, Renderer)
};
