#include "ui/UISafeArea.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"

DESCRIBE(UISafeArea)

void UISafeArea::OnStart()
{
	ThisDevice().screenSizeChanged.Add(Bind<&UISafeArea::fitX>(this));
	fitX();
}

void UISafeArea::OnDestroyed()
{
	ThisDevice().screenSizeChanged.Remove(Bind<&UISafeArea::fitX>(this));
}

void UISafeArea::fitX()
{
	const Vec2 screen = ThisDevice().ScreenSize();
	const Rect safe = ThisDevice().SafeArea();
	const Ref<Widget> widget = GetObject().Get<Widget>();
	const Ref<UIRoot> root = GetObject().GetAbove<UIRoot>();
	const bool isWhole = safe.Width() == screen.x && safe.Height() == screen.y;
	if (isWhole || screen.x == screen.y || !widget || !widget->IsAnchored() || !root)
		return;
	const float unit = root->ScreenArea().Height() / screen.y;
	const bool isPortrait = screen.x < screen.y;
	widget->top.offset = isPortrait ? (safe.top - screen.y) * unit : 0;
	widget->bottom.offset = isPortrait ? safe.bottom * unit : 0;
	widget->left.offset = isPortrait ? 0 : safe.left * unit;
	widget->right.offset = isPortrait ? 0 : (safe.right - screen.x) * unit;
	widget->FollowAnchors();
}
