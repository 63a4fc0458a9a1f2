#include "ui/QVUIRootScale.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/ui/UIRoot.h"

#include <cmath>

DESCRIBE(QVUIRootScale)

namespace {
constexpr Vec2 DesignSize(1136, 640);
}

void QVUIRootScale::OnCreated()
{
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
	if (Ref<UIRoot> root = GetObject().Get<UIRoot>(); root && screen.x > 0)
		root->SetManualHeight(std::max(DesignSize.y, std::floor(DesignSize.x * screen.y / screen.x)));
}
