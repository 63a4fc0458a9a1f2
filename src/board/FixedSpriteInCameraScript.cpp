#include "board/FixedSpriteInCameraScript.h"

#include "board/BoardView.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Object.h"
#include "windows/HomeScreen.h"

DESCRIBE(FixedSpriteInCameraScript, mIsInUI, fTraScale, type, ScreenPosition)

namespace {
constexpr float DepthOverTrash = -4; // above the elements, below the one that is carried
}

void FixedSpriteInCameraScript::OnLate()
{
	const Ref<Camera> board = boardView::Eye();
	const std::optional<Vec2> pixel = mIsInUI ? OverTrash() : AtEdge();
	if (!board || !pixel)
		return;
	Vec3 place = board->ScreenToWorld({*pixel, 0});
	place.y = -(mIsInUI ? DepthOverTrash : ScreenPosition.z);
	GetObject().SetPosition(place);
	GetObject().SetLocalScale(Vec3(board->orthographicSize * fTraScale));
}

std::optional<Vec2> FixedSpriteInCameraScript::OverTrash() const
{
	const Ref<Object> trash = homeScreen::Trash();
	const Ref<Camera> board = boardView::Eye();
	for (const Camera *camera : Camera::All())
		if (trash && camera->layers.mask >> trash->GetLayer() & 1 && camera != board.Get())
			return Vec2(camera->WorldToScreen(trash->Position()));
	return std::nullopt;
}

Vec2 FixedSpriteInCameraScript::AtEdge() const
{
	const Vec2 size = ThisDevice().ScreenSize(), offset(ScreenPosition);
	const float columns[] = {offset.x, size.x / 2, size.x - offset.x},
				rows[] = {size.y - offset.y, size.y / 2, offset.y};
	return {columns[type % 3], rows[type / 3]};
}
