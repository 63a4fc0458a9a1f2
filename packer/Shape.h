#pragma once

#include <cmath>
#include <functional>
#include <vector>

namespace packer {

// These are faster than std::hypot, which also handles numbers far too large or small for a picture.
inline double SquareOf(double x, double y)
{
	return x * x + y * y;
}
inline float Length(float x, float y)
{
	return float(std::sqrt(SquareOf(x, y)));
}

// The signed distance from a point to the border of a shape, in pixels; negative inside.
using Distance = std::function<float(float x, float y)>;

// A rectangle in a picture. Its coordinates are measured from the picture's top left corner.
struct Area {
	float left = 0, top = 0, right = 0, bottom = 0;

	float MiddleX() const { return (left + right) / 2; }
	float MiddleY() const { return (top + bottom) / 2; }
	Area Wider(float by) const { return {left - by, top - by, right + by, bottom + by}; }
};

// A shape to be filled with a colour: its signed distance function, and the area in which it lies.
class Shape {
public:
	Shape(Area area, Distance distance) : mArea(area), mDistance(std::move(distance)) {}

	float operator()(float x, float y) const { return mDistance(x, y); }
	const Area &GetArea() const { return mArea; }

	Shape Scaled(float scale) const;
	Shape Moved(float right, float down) const;
	// The shape turned about its middle, in degrees, clockwise.
	Shape Turned(float degrees) const;
	// The shape together with all that it passes when it moves down.
	Shape Swept(float down) const;

private:
	Area mArea;
	Distance mDistance;
};

// Points are pairs of x and y.
Shape Box(float left, float top, float width, float height, float round);
Shape Oval(float x, float y, float radiusX, float radiusY);
Shape Polygon(std::vector<float> points);
Shape Star(float x, float y, float outer, float inner, int spikes);
Shape Stroke(std::vector<float> points, float width);
// The points of a soft curve through the given ones.
std::vector<float> Smooth(const std::vector<float> &points, bool isClosed);

}
