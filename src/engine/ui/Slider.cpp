#include "engine/ui/Slider.h"

#include "engine/Object.h"
#include "engine/input/Touches.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UIRoot.h"

DESCRIBE(Slider, changed)

float Slider::Value() const
{
	return GetObject().Get<ProgressBar>()->Value();
}

void Slider::SetValue(float value)
{
	const float before = Value();
	GetObject().Get<ProgressBar>()->SetValue(value);
	if (Value() != before)
		changed.Call();
}

void Slider::TouchPressed(bool isPressed)
{
	if (isPressed)
		FollowFinger();
}

void Slider::TouchDragged(Vec2)
{
	FollowFinger();
}

void Slider::FollowFinger()
{
	const Sprite &bar = *GetObject().Get<ProgressBar>()->bar;
	const Vec3 finger = GetObject().GetAbove<UIRoot>()->PlaceOf(Input::LastTouchPosition());
	const Rect area = bar.LocalArea();
	SetValue((bar.GetObject().ToLocal(finger).x - area.left) / area.Width());
}
