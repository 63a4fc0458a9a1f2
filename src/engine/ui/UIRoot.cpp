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
