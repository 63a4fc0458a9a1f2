#include "packer/Light.h"
#include "packer/Picture.h"

#include <algorithm>
#include <cmath>

namespace packer {

namespace {
const Direction rimLight = Direction{-0.3f, -0.8f, 0.8f}.Whole();
// The half vector: a surface that faces this way reflects the light to the viewer.
const Direction rimMirror = Direction{rimLight.x, rimLight.y, rimLight.z + 1}.Whole();
constexpr float steepest = 0.9f; // how far the surface leans out right at the edge
constexpr float rimFocus = 50;
}

Pixel Rim::Light(Pixel color, float depth, float outX, float outY) const
{
	const float part = std::min(1.0f, depth / width);
	const float lean = steepest * (1 - part) * (1 - part * 0.35f) * (isSunken ? -1 : 1);
	const float length = std::max(0.001f, Length(outX, outY));
	const Direction surface{outX / length * lean, outY / length * lean, std::sqrt(1 - lean * lean)};

	const Pixel white{color.a, color.a, color.a, color.a}, plum{color.a * 0.08f, 0, color.a * 0.1f, color.a};
	const float brightness = surface * rimLight / rimLight.z; // 1 where the thing is flat
	if (brightness >= 1)
		color = Mix(color, white, std::min(0.85f, (brightness - 1) * 0.9f * strength));
	else
		color = Mix(color, plum, std::min(0.8f, (1 - brightness) * 0.42f * strength));
	if (shine > 0) {
		const float glint = std::pow(std::max(0.0f, surface * rimMirror), rimFocus) - std::pow(rimMirror.z, rimFocus);
		color = Mix(color, white, std::clamp(glint * shine, 0.0f, 1.0f));
	}
	return color;
}

}
