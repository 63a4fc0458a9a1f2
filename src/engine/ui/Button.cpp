#include "engine/ui/Button.h"

#include "engine/Object.h"
#include "engine/draw/Atlas.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchBox.h"
#include "engine/ui/Widget.h"
#include "engine/ui/WidgetTouch.h"

#include <utility>

DESCRIBE(Button, click, pressedScale, disabledColor, isSwitch)

namespace {
const std::string pressedMark = "_down";
constexpr float pressedDepth = 5; // how far the face of these sprites goes down
}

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
	if (!mFace.empty())
		return ReleaseFace();
	if (isPressed) {
		const Ref<Sprite> sprite = GetObject().Get<Sprite>();
		if (std::string pressed = sprite ? std::string(sprite->SpriteName()) + pressedMark : "";
			AtlasSprite::Find(pressed))
			return PressFace(pressed);
		mScale = GetObject().LocalScale();
	}
	GetObject().SetLocalScale(isPressed ? mScale * pressedScale : mScale);
}

void Button::PressFace(const std::string &pressedSprite)
{
	const Ref<Sprite> sprite = GetObject().Get<Sprite>();
	mFace = sprite->SpriteName();
	sprite->SetSprite(pressedSprite);
	MoveWhatLiesOnIt(-pressedDepth);
}

void Button::ReleaseFace()
{
	MoveWhatLiesOnIt(pressedDepth);
	const std::string face = std::exchange(mFace, {});
	// The button may have been given another sprite while it was held.
	if (Ref<Sprite> sprite = GetObject().Get<Sprite>(); sprite && sprite->SpriteName() == face + pressedMark)
		sprite->SetSprite(face);
}

void Button::MoveWhatLiesOnIt(float up)
{
	for (const Ref<Object> &child : GetObject().Children())
		child->SetLocalPosition(child->LocalPosition() + Vec3(0, up, 0));
}

void Button::TouchClicked()
{
	if (isSwitch && WidgetTouch::IsInHaste())
		return;
	// The handlers are called first, as the operation of the template may close this window.
	onClick.Raise();
	click.Call();
}
