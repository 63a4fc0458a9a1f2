#include "ui/UIScrollToTop.h"

#include "engine/Object.h"
#include "engine/ui/Panel.h"

#include <algorithm>
#include <cmath>

DESCRIBE(UIScrollToTop, ItemWidth)
DESCRIBE(UIScrollToLeft)

void UIScrollToTop::ScrollToTop()
{
	mPanelHeight = RegionLength();
	Place(std::max((mPanelHeight - ItemWidth) / 2, 0.f));
}

void UIScrollToTop::OnFrame()
{
	if (std::abs(RegionLength() - mPanelHeight) > 1)
		ScrollToTop();
}

float UIScrollToTop::RegionLength() const
{
	return GetObject().Parent()->Get<Panel>()->clipSize.y;
}

void UIScrollToTop::Place(float distance)
{
	const Vec3 place = GetObject().Parent()->LocalPosition();
	GetObject().Parent()->SetLocalPosition({place.x, distance, place.z});
}

float UIScrollToLeft::RegionLength() const
{
	return GetObject().Parent()->Get<Panel>()->clipSize.x;
}

void UIScrollToLeft::Place(float distance)
{
	const Vec3 place = GetObject().Parent()->LocalPosition();
	GetObject().Parent()->SetLocalPosition({-distance, place.y, place.z});
}
