#include "board/LegibleFromAfar.h"

#include "board/TileMapEditorManager.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Object.h"

#include <algorithm>

DESCRIBE(LegibleFromAfar)

void LegibleFromAfar::OnLate()
{
	constexpr float comfortable = 11; // cells along the shorter side of the view
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Ref<Camera> camera = manager ? manager->EditCamera() : nullptr;
	if (!camera)
		return;
	const Vec2 screen = ThisDevice().ScreenSize();
	const float seen = 2 * camera->orthographicSize * std::min(1.f, screen.x / screen.y);
	GetObject().SetLocalScale(Vec3(std::max(1.f, seen / comfortable)));
}
