#include "engine/ui/Button.h"

#include "engine/Object.h"
#include "engine/ui/TouchBox.h"
#include "engine/ui/Widget.h"

#include <utility>

DESCRIBE(Button, click, pressedScale, disabledColor)

void Button::OnCreated()
{
	if (!GetObject().Get<Collider>())
		GetObject().Add<TouchBox>();
	if (!IsEnabled())
		ShowEnabled(false);
}

void Button::OnEnabled()
{
	ShowEnabled(true);
}

void Button::OnDisabled()
{
	TouchPressed(false);
	if (!IsEnabled())
		ShowEnabled(false);
}

void Button::ShowEnabled(bool isEnabled)
{
	const Ref<Widget> widget = GetObject().Get<Widget>();
	if (!widget || disabledColor == Color() || mLooksDisabled == !isEnabled)
		return;
	mLooksDisabled = !isEnabled;
	if (isEnabled)
		widget->color = mColor;
	else
		mColor = std::exchange(widget->color, disabledColor);
}

void Button::TouchPressed(bool isPressed)
{
	if (std::exchange(mIsPressed, isPressed) == isPressed)
		return;
	if (isPressed)
		mScale = GetObject().LocalScale();
	GetObject().SetLocalScale(isPressed ? mScale * pressedScale : mScale);
}

void Button::TouchClicked()
{
	// The click may end this window; the handlers still hear it.
	onClick.Raise();
	click.Call();
}
