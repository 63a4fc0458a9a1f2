#include "ui/UprightLayout.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widget.h"
#include "ui/QVGridScript.h"

#include <algorithm>

DESCRIBE(UprightLayout, scale, columns, frame, size, place)

namespace {
constexpr float ScreenWidth = 1136; // units; the screens are never narrower
constexpr float Margin = 26;        // on either side of a frame, for its closing button
constexpr float MarginAbove = 70;   // for its ribbon, and the same below
}

void UprightLayout::OnCreated()
{
	mPlace = GetObject().LocalPosition();
	mScale = GetObject().LocalScale();
	if (const Ref<Grid> grid = GetObject().Get<Grid>())
		mColumns = grid->columns;
	else if (const Ref<QVGridScript> list = GetObject().Get<QVGridScript>())
		mColumns = list->Columns();
	if (const Ref<Widget> widget = frame ? frame : GetObject().Get<Widget>())
		mSize = widget->Size();
	else if (const Ref<Panel> panel = GetObject().Get<Panel>())
		mSize = panel->clipSize;
	if (size.y == 0)
		mSize.y = 0; // a text, whose height follows from its lines
	ThisDevice().screenSizeChanged.Add(Bind<&UprightLayout::HandleScreen>(this));
	Fit();
}

void UprightLayout::OnDestroyed()
{
	ThisDevice().screenSizeChanged.Remove(Bind<&UprightLayout::HandleScreen>(this));
}

void UprightLayout::HandleScreen()
{
	const bool wasUpright = mIsUpright;
	Fit();
	if (mIsUpright != wasUpright && size != Vec2(0))
		CallLater<&UprightLayout::BeginList>(0); // by then the content has its new size
}

// The list was scrolled within the old region, so it goes back to its beginning. One that fits into the new region
// stays where its window has put it.
void UprightLayout::BeginList()
{
	const Ref<ScrollView> list = GetObject().Get<ScrollView>();
	const Rect content = Widget::AreaOfAll(GetObject());
	if (list && Common(GetObject().Get<Panel>()->Region(), content) != content)
		list->ResetPosition();
}

void UprightLayout::SetSizes(Vec2 usual, Vec2 upright)
{
	mSize = usual;
	size = upright;
	FitSize(mIsUpright);
	Fit();
}

void UprightLayout::Fit()
{
	const Vec2 screen = ThisDevice().ScreenSize();
	const bool isUpright = screen.y > screen.x;
	if (place != Vec3(0))
		GetObject().SetLocalPosition(isUpright ? place : mPlace);
	if (size != Vec2(0) && isUpright != mIsUpright)
		FitSize(isUpright);
	mIsUpright = isUpright;
	if (columns != 0)
		FitColumns(isUpright ? columns : mColumns);
	float largest = scale;
	if (frame) {
		const float screenHeight = ScreenWidth * screen.y / screen.x;
		largest = std::min(
			{scale, ScreenWidth / (frame->Width() + 2 * Margin), screenHeight / (frame->Height() + 2 * MarginAbove)});
	}
	GetObject().SetLocalScale(mScale * (isUpright ? largest : 1));
}

void UprightLayout::FitSize(bool isUpright)
{
	const Vec2 fitting = isUpright ? size : mSize;
	if (Ref<Widget> widget = frame ? frame : GetObject().Get<Widget>())
		widget->SetSize(fitting);
	else if (Ref<Panel> panel = GetObject().Get<Panel>()) {
		panel->clipSize = fitting;
		if (const Ref<ScrollView> list = GetObject().Get<ScrollView>()) {
			// Scrolling may have moved the list away from its place.
			list->SetPosition(Vec2(place == Vec3(0) ? mPlace : GetObject().LocalPosition()));
			panel->KeepRegion(); // at its new place
		}
	}
}

void UprightLayout::FitColumns(int fitting)
{
	if (Ref<Grid> grid = GetObject().Get<Grid>()) {
		grid->columns = fitting;
		grid->LayOut();
	} else if (Ref<QVGridScript> list = GetObject().Get<QVGridScript>()) {
		list->SetColumns(fitting);
	}
}
