#include "engine/motion/Tweens.h"

#include "engine/Camera.h"
#include "engine/Colored.h"
#include "engine/ui/Widget.h"

DESCRIBE(PositionTween, from, to)
DESCRIBE(WorldPositionTween, from, to)
DESCRIBE(ScaleTween, from, to)
DESCRIBE(RotationTween, from, to)
DESCRIBE(ColorTween, from, to)
DESCRIBE(AlphaTween, from, to)
DESCRIBE(SizeTween, from, to)
DESCRIBE(ZoomTween, from, to)

Color ColorTween::GetValue() const
{
	const Colored *colored = Colored::On(GetObject());
	return colored ? colored->GetColor() : Color();
}

void ColorTween::SetValue(Color value)
{
	if (Colored *colored = Colored::On(GetObject()))
		colored->SetColor(value);
}

float AlphaTween::GetValue() const
{
	const Colored *colored = Colored::On(GetObject());
	return colored ? colored->GetColor().a : 1;
}

void AlphaTween::SetValue(float value)
{
	Colored *colored = Colored::On(GetObject());
	if (!colored)
		return;
	Color color = colored->GetColor();
	color.a = value;
	colored->SetColor(color);
}

Vec2 SizeTween::GetValue() const
{
	const Ref<Widget> widget = GetObject().Get<Widget>();
	return widget ? widget->Size() : Vec2(0);
}

void SizeTween::SetValue(Vec2 value)
{
	if (Ref<Widget> widget = GetObject().Get<Widget>())
		widget->SetSize(value);
}

float ZoomTween::GetValue() const
{
	const Ref<Camera> camera = GetObject().Get<Camera>();
	return camera ? camera->orthographicSize : 0;
}

void ZoomTween::SetValue(float value)
{
	if (Ref<Camera> camera = GetObject().Get<Camera>())
		camera->orthographicSize = value;
}
