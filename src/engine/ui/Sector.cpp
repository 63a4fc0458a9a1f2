#include "engine/ui/Sector.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/draw/Pixels.h"

#include <algorithm>
#include <cmath>
#include <numbers>

DESCRIBE(Sector, fill)

// Draws the sector as a fan of pieces around the middle.
void Sector::OnDraw(const DrawContext &context)
{
	static const Texture white = Texture::FromPixels("white", {1, 1, {~0u}});
	const Placement at = context.Standing(GetObject());
	const Rect area = LocalArea();
	const float whole = std::clamp(fill, 0.f, 1.f);
	const int pieces = std::max(1, int(std::ceil(whole * 24)));
	auto edge = [&](float part) {
		const float angle = part * whole * 2 * std::numbers::pi_v<float>;
		return at.At(area.Centre() + Vec2(std::sin(angle) * area.Width(), std::cos(angle) * area.Height()) / 2.f);
	};
	for (int i = 0; i < pieces && whole > 0; i++) {
		const float from = float(i) / pieces, to = float(i + 1) / pieces;
		const Vec2 corners[4] = {at.At(area.Centre()), edge(from), edge((from + to) / 2), edge(to)};
		context.list.Add(context.order, corners, white, BrushIn(context));
	}
}
