#include "sandbox/View.h"

#include "engine/Camera.h"

Camera *view::MainCamera()
{
	return Camera::All().empty() ? nullptr : Camera::All().front();
}

bool view::Shows(Vec3 place, float margin)
{
	const Camera *camera = MainCamera();
	return camera && Rect{-margin, -margin, 1 + margin, 1 + margin}.Contains(Vec2(camera->WorldToViewport(place)));
}
