#include "engine/ui/UIRoot.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/ui/Widget.h"

DESCRIBE(UIRoot, manualHeight)

Rect UIRoot::ScreenArea() const
{
	const Vec2 pixels = ThisDevice().ScreenSize();
	const float high = manualHeight / 2, wide = high * pixels.x / pixels.y;
	return {-wide, -high, wide, high};
}

Vec3 UIRoot::PlaceOf(Vec2 pixel) const
{
	const Rect screen = ScreenArea();
	const Vec2 part = pixel / ThisDevice().ScreenSize();
	return GetObject().ToWorld({screen.left + part.x * screen.Width(), screen.bottom + part.y * screen.Height(), 0});
}

Vec3 UIRoot::KeepOnScreen(Vec3 place, const Rect &area) const
{
	const Rect screen = ScreenArea();
	Vec3 at = GetObject().ToLocal(place);
	at.x = glm::clamp(at.x, screen.left - area.left, glm::max(screen.left - area.left, screen.right - area.right));
	at.y = glm::clamp(at.y, glm::min(screen.bottom - area.bottom, screen.top - area.top), screen.top - area.top);
	return GetObject().ToWorld(at);
}

void UIRoot::KeepOnScreen(Object &object) const
{
	const Rect area = GetObject().ToLocal(object, Widget::AreaOfAll(object));
	const Vec3 at = GetObject().ToLocal(object.Position());
	object.SetPosition(
		KeepOnScreen(object.Position(), {area.left - at.x, area.bottom - at.y, area.right - at.x, area.top - at.y}));
}

Vec3 UIRoot::GetTouchScreenPositon(Vec3 worldPos, float width, float height) const
{
	constexpr float fingerRoom = 40;
	const Vec3 finger = GetObject().ToLocal(worldPos);
	const Rect area{-width / 2, -height, width / 2, 0};
	const Vec3 above = KeepOnScreen(GetObject().ToWorld(finger + Vec3(0, height + fingerRoom, 0)), area);
	const float top = GetObject().ToLocal(above).y;
	const bool isBelowFinger = finger.y > top - height && finger.y < top;
	return isBelowFinger ? KeepOnScreen(GetObject().ToWorld(finger - Vec3(0, fingerRoom, 0)), area) : above;
}

void UIRoot::SetManualHeight(float height)
{
	if (height == manualHeight || height <= 0)
		return;
	manualHeight = height;
	Fit();
}

void UIRoot::OnCreated()
{
	ThisDevice().screenSizeChanged.Add(Bind<&UIRoot::Fit>(this));
	Fit();
}

void UIRoot::OnDestroyed()
{
	ThisDevice().screenSizeChanged.Remove(Bind<&UIRoot::Fit>(this));
}

void UIRoot::Fit()
{
	GetObject().SetLocalScale(Vec3(2 / manualHeight));
	Widget::FollowAnchors(GetObject());
}
