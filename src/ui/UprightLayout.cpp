#include "ui/UprightLayout.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Widget.h"

#include <algorithm>

DESCRIBE(UprightLayout, scale, columns, frame, place)

namespace {
constexpr float ScreenWidth = 1136; // as narrow as the screens become
constexpr float Margin = 26;        // on either side of a frame, for its closing button
}

void UprightLayout::OnCreated()
{
	mPlace = GetObject().LocalPosition();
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
	if (place != Vec3(0))
		GetObject().SetLocalPosition(isUpright ? place : mPlace);
	if (Ref<Grid> grid = GetObject().Get<Grid>()) {
		grid->columns = isUpright ? columns : 0;
		grid->LayOut();
	} else {
		const float room = frame ? ScreenWidth / (frame->Width() + 2 * Margin) : scale;
		GetObject().SetLocalScale(Vec3(isUpright ? std::min(scale, room) : 1));
	}
}
