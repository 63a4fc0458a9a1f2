#include "engine/ui/UIRoot.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/ui/Widget.h"

#include <utility>

DESCRIBE(UIRoot, manualHeight)

Multicast<> UIRoot::onScreenChanged;

Vec2 UIRoot::ScreenSize() const
{
	const Vec2 pixels = ThisDevice().ScreenSize();
	return {manualHeight * pixels.x / pixels.y, manualHeight};
}

void UIRoot::OnCreated()
{
	GetObject().SetLocalScale(Vec3(2 / manualHeight));
	mPixels = ThisDevice().ScreenSize();
}

void UIRoot::OnFrame()
{
	const Vec2 pixels = ThisDevice().ScreenSize();
	if (std::exchange(mPixels, pixels) == pixels)
		return;
	for (const Ref<Widget> &widget : GetObject().GetAllBelow<Widget>(true))
		widget->FollowAnchors();
	onScreenChanged.Raise();
}
