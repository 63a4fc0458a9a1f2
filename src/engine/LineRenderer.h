#pragma once

#include "engine/Renderer.h"

#include <vector>

// A band through points of the world. The texture of its material is stretched along the whole band.
class LineRenderer : public Renderer {
public:
	std::vector<Vec3> points;
	float width = 0.1f;
	bool repeats = false; // whether each piece between two points shows the whole texture

protected:
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;
	// Returns the opacity of the band at a part of its length: 0 is its beginning, 1 its end.
	virtual float Visibility(float) const { return 1; }

	DESCRIBED(LineRenderer, Renderer)
};

// The streak that an object leaves behind when it moves. Its oldest part is the faintest.
class TrailRenderer : public LineRenderer {
public:
	float seconds = 0.5f; // how long each piece of the streak stays

	// Removes the streak. To be called when the object jumps to another place, so that no streak leads there.
	void Clear();

protected:
	void OnLate() override;
	void OnDisabled() override { Clear(); }
	float Visibility(float part) const override { return part; }

private:
	std::vector<double> mPassed; // the game time at which the object was at each point

	DESCRIBED(TrailRenderer, LineRenderer)
};
