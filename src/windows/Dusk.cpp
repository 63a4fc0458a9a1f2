#include "windows/Dusk.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "windows/WindowLook.h"

#include <algorithm>

DESCRIBE(Dusk)
DESCRIBE(PageOver)

namespace {
constexpr float FallingTime = 0.15f;
constexpr Color Light{0.46f, 0.43f, 0.55f, 1};
}

void Dusk::OnFrame()
{
	const float step = Time::UnscaledDelta() / FallingTime;
	mDepth = std::clamp(mDepth + (mIsDark ? step : -step), 0.f, 1.f);
}

void Dusk::OnDrawBelow(DrawContext &context)
{
	const auto fade = [this](float light) { return 1 - (1 - light) * mDepth; };
	context.tint = context.tint * Color{fade(Light.r), fade(Light.g), fade(Light.b), 1};
}

void PageOver::OnEnabled()
{
	windowLook::Cover(*GetObject().Parent(), true);
}

void PageOver::OnDisabled()
{
	windowLook::Cover(*GetObject().Parent(), false);
}
