#pragma once

#include "engine/Renderer.h"

#include <vector>

// A band through some points of the world. The texture of its material lies along it once.
class LineRenderer : public Renderer {
public:
	std::vector<Vec3> points;
	float width = 0.1f;
	bool repeats = false; // the texture lies along each piece, not once along all

protected:
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;
	// How much of it shows at a part of its length, from 0 to 1.
	virtual float Visibility(float) const { return 1; }

	DESCRIBED(LineRenderer, Renderer)
};

// The streak that something leaves behind when it moves. It fades towards its end.
class TrailRenderer : public LineRenderer {
public:
	float seconds = 0.5f; // how long each piece of it stays

	// To be called when the object is put somewhere else at once, so that no streak leads there.
	void Clear();

protected:
	void OnLate() override;
	void OnDisabled() override { Clear(); }
	float Visibility(float part) const override { return part; }

private:
	std::vector<double> mPassed; // when it was at each point, in game time

	DESCRIBED(TrailRenderer, LineRenderer)
};
