#include "board/LegibleFromAfar.h"

#include "board/BoardView.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Object.h"

#include <algorithm>

DESCRIBE(LegibleFromAfar)

void LegibleFromAfar::OnLate()
{
	constexpr float comfortable = 11; // cells along the shorter side of the view
	const Ref<Camera> eye = boardView::Eye();
	if (!eye)
		return;
	const Vec2 screen = ThisDevice().ScreenSize();
	const float seen = 2 * eye->orthographicSize * std::min(1.f, screen.x / screen.y);
	GetObject().SetLocalScale(Vec3(std::max(1.f, seen / comfortable)));
}
