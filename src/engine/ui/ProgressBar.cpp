#include "engine/ui/ProgressBar.h"

#include "engine/Object.h"
#include "engine/ui/Sprite.h"

#include <algorithm>
#include <cmath>

DESCRIBE(ProgressBar, bar, thumb, value)

void ProgressBar::OnCreated()
{
	for (int i = 0; !bar && i < GetObject().ChildCount(); i++)
		bar = GetObject().Child(i).GetBelow<Sprite>(true);
	Show();
}

void ProgressBar::SetValue(float newValue)
{
	value = std::isnan(newValue) ? 0 : std::clamp(newValue, 0.0f, 1.0f);
	Show();
}

void ProgressBar::Show()
{
	if (!bar)
		return;
	bar->fill = value;
	if (!thumb)
		return;
	const Rect area = bar->LocalArea();
	thumb->SetPosition(bar->GetObject().ToWorld({area.left + area.Width() * value, area.Centre().y, 0}));
}
