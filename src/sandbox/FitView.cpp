#include "sandbox/FitView.h"

#include "engine/Camera.h"
#include "engine/Object.h"

#include <algorithm>

DESCRIBE(FitView, width, height)

void FitView::OnFrame()
{
	GetObject().Get<Camera>()->orthographicSize = std::max(height, width / Camera::Aspect()) / 2;
}
