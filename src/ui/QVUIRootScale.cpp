#include "ui/QVUIRootScale.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/ui/UIRoot.h"

#include <algorithm>
#include <cmath>

DESCRIBE(QVUIRootScale, useRealScreen, runOnlyOnce, aspectWidth, aspectHeight)

void QVUIRootScale::OnCreated()
{
	if (!runOnlyOnce)
		ThisDevice().screenSizeChanged.Add(Bind<&QVUIRootScale::Fit>(this));
	Fit();
}

void QVUIRootScale::OnDestroyed()
{
	ThisDevice().screenSizeChanged.Remove(Bind<&QVUIRootScale::Fit>(this));
}

void QVUIRootScale::Fit()
{
	const Vec2 screen = ThisDevice().ScreenSize();
	const Ref<UIRoot> root = GetObject().Get<UIRoot>();
	if (!root || screen.x <= 0)
		return;
	const Vec2 design = DesignSize();
	const float asWideAsDesign = std::floor(design.x * screen.y / screen.x);
	const bool isNarrow = screen.x / screen.y < design.x / design.y;
	if (useRealScreen)
		root->SetManualHeight(isNarrow ? screen.y : asWideAsDesign);
	else
		root->SetManualHeight(isNarrow ? asWideAsDesign : design.y);
}

Vec2 QVUIRootScale::DesignSize() const
{
	const Vec2 screen = ThisDevice().ScreenSize();
	const bool hasUprightDesign = aspectWidth > 0 && aspectHeight > 0;
	if (!hasUprightDesign || screen.x >= screen.y)
		return {1136, 640};
	return {std::min(aspectWidth, aspectHeight), std::max(aspectWidth, aspectHeight)};
}
