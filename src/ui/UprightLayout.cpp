#include "ui/UprightLayout.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/ui/Grid.h"

DESCRIBE(UprightLayout, scale, columns)

void UprightLayout::OnCreated()
{
	ThisDevice().screenSizeChanged.Add(Bind<&UprightLayout::Fit>(this));
	Fit();
}

void UprightLayout::OnDestroyed()
{
	ThisDevice().screenSizeChanged.Remove(Bind<&UprightLayout::Fit>(this));
}

void UprightLayout::Fit()
{
	const Vec2 screen = ThisDevice().ScreenSize();
	const bool isUpright = screen.y > screen.x;
	if (Ref<Grid> grid = GetObject().Get<Grid>()) {
		grid->columns = isUpright ? columns : 0;
		grid->LayOut();
	} else {
		GetObject().SetLocalScale(Vec3(isUpright ? scale : 1));
	}
}
