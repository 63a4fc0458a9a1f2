#include "engine/ui/ProgressBar.h"

#include "engine/Object.h"
#include "engine/ui/Sprite.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ProgressBar, bar, thumb, value)

void ProgressBar::OnEnabled()
{
	SetValue(value);
}

void ProgressBar::SetValue(float newValue)
{
	value = std::isnan(newValue) ? 0 : std::clamp(newValue, 0.0f, 1.0f);
	if (!bar)
		return;
	bar->fill = value;
	if (!thumb)
		return;
	const Rect area = bar->LocalArea();
	const Vec3 end = bar->GetObject().ToWorld({area.left + area.Width() * value, area.Centre().y, 0});
	thumb->SetPosition(end);
}
