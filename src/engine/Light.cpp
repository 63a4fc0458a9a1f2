#include "engine/Light.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/draw/Pixels.h"

#include <cmath>

DESCRIBE(Light, color, range)

namespace {
// Returns the picture of a round light, brightest in the middle and fading to nothing at the edge.
const Texture &Glow()
{
	static const Texture glow = [] {
		constexpr int size = 64;
		Pixels pixels{size, size, {}};
		for (int y = 0; y < size; y++)
			for (int x = 0; x < size; x++) {
				const float away = std::hypot(x + 0.5f - size / 2, y + 0.5f - size / 2) / (size / 2);
				const auto light = std::uint32_t(255 * std::pow(std::max(1 - away, 0.0f), 2.0f));
				pixels.data.push_back(light * 0x01010101u);
			}
		return Texture::FromPixels("light", std::move(pixels));
	}();
	return glow;
}
}

void Light::OnDraw(const DrawContext &context)
{
	const Vec2 middle(context.view.ToScreen(GetObject().Position()));
	const float reach = range * context.view.unit;
	context.list.Add(context.OrderOf(GetObject()), {.origin = middle}, {-reach, -reach, reach, reach}, Glow(),
		{.color = {color.r, color.g, color.b, color.a * context.alpha}, .look = Look::Additive, .clip = context.clip});
}
