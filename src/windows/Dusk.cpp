#include "windows/Dusk.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "windows/WindowLook.h"

#include <algorithm>
#include <ranges>

DESCRIBE(Dusk)
DESCRIBE(PageOver)

namespace {
constexpr float FallingTime = 0.15f;
constexpr Color Light{0.46f, 0.43f, 0.55f, 1};

// Darkens a window and the pages that lie over it, all but the topmost.
void ShowTopmost(const Object &window)
{
	bool isCovered = false;
	const std::vector<Ref<Object>> parts = window.Children();
	for (const Ref<Object> &page : std::views::reverse(parts))
		if (page->IsActive() && page->Get<PageOver>()) {
			windowLook::Cover(*page, isCovered);
			isCovered = true;
		}
	windowLook::Cover(window, isCovered);
}
}

void Dusk::OnFrame()
{
	const float step = Time::UnscaledDelta() / FallingTime;
	mDepth = std::clamp(mDepth + (mIsDark ? step : -step), 0.f, 1.f);
}

void Dusk::OnDrawBelow(DrawContext &context)
{
	const auto fade = [this](float light) { return 1 - (1 - light) * mDepth; };
	context.tint = context.tint * Color{fade(Light.r), fade(Light.g), fade(Light.b), fade(mIsNight ? 0 : 1)};
}

void PageOver::OnEnabled()
{
	ShowTopmost(*GetObject().Parent());
}

void PageOver::OnDisabled()
{
	ShowTopmost(*GetObject().Parent());
}
