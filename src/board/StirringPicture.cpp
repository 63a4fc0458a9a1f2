#include "board/StirringPicture.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/Time.h"

#include <algorithm>
#include <cmath>
#include <numbers>

DESCRIBE(StirringPicture, drift, breath, isSheltered)

namespace {
constexpr double Every = 12;                     // seconds from breeze to breeze
constexpr double Lasts = 0.5;                    // how long a picture moves, as a part of that time
constexpr double Slope[] = {1 / 17.0, 1 / 29.0}; // the delay for each cell to the right, and up, as a fraction of Every

// Without a graphics card, all that moves has to be repainted. So pictures move in steps of a third of a pixel, which
// nobody sees, and in each frame only the pictures of some regions move.
constexpr double StepsASecond = 7;
constexpr double Region = 4; // cells

double PartOf(double number)
{
	return number - std::floor(number);
}
// A random number from 0 to 1 that is always the same for a place.
double Chance(double x, double z)
{
	return PartOf(std::sin(x * 12.9898 + z * 78.233) * 43758.5453);
}
}

void StirringPicture::OnDraw(const DrawContext &context)
{
	if (isSheltered) {
		MeshRenderer::OnDraw(context);
		return;
	}
	Placement at = context.Lying(GetObject());
	const Rect area = LocalArea();
	const float sway = std::max(area.Width(), area.Height()) / 4;
	if (!context.Sees(at, {area.left - sway, area.bottom - sway, area.right + sway, area.top + sway}))
		return;
	const Vec3 place = GetObject().Position();
	const double late = Chance(std::floor(place.x / Region), std::floor(place.z / Region));
	const double now = (std::floor(Time::Game() * StepsASecond + late) - late) / StepsASecond;
	const double own = Chance(place.x, place.z);
	const double part = PartOf(now / Every - place.x * Slope[0] - place.z * Slope[1] - own * 0.12) / Lasts;
	if (part < 1) {
		const double rise = std::sin(std::numbers::pi * part), up = rise * rise * (0.75 + own * 0.5);
		const double aside = 1.5 * up * std::sin(2 * std::numbers::pi * part);
		at.origin += at.right * float(aside * drift.x) + at.up * float(up * drift.y);
		at.right *= 1 + breath.x * float(up);
		at.up *= 1 + breath.y * float(up);
	}
	context.list.Add(context.OrderOf(GetObject(), sortingOrder), at, area, material.texture, BrushIn(context));
}
