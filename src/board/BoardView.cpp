#include "board/BoardView.h"

#include "core/BoundedInt.h"
#include "engine/Camera.h"
#include "engine/PerRun.h"
#include "engine/World.h"
#include "garden/rules/Land.h"
#include "tilemap/CameraHandler.h"
#include "tilemap/OrientedBlock.h"
#include "windows/HomeScreen.h"

#include <cmath>

namespace {
constexpr float HeightStep = 0.001f;
constexpr float SelectedHeight = 0.2f;
}

Vec3 boardView::PlaceOf(const Land &land, Cell cell, bool isSelected)
{
	const Vec2 place(cell.x, cell.y); // as floats: a server may name a cell so far away that ints would overflow
	const float height = (place.x + place.y * land.Width()) * HeightStep + (isSelected ? SelectedHeight : 0);
	return {land.Width() - 1 - place.x, height, land.Height() - 1 - place.y};
}

Cell boardView::CellAt(const Land &land, Vec3 place)
{
	return {BoundedInt(land.Width() - 1 - std::floor(place.x + 0.5f)),
		BoundedInt(land.Height() - 1 - std::floor(place.z + 0.5f))};
}

std::string boardView::NameOf(Cell cell)
{
	return std::to_string(cell.x) + "_" + std::to_string(cell.y);
}

Vec3 boardView::MiddleOf(const Object &block)
{
	const Ref<OrientedBlock> self = block.Get<OrientedBlock>();
	return block.Position() - (self ? Vec3(self->m_blockSizeX - 1, 0, self->m_blockSizeY - 1) * 0.5f : Vec3(0));
}

Ref<Camera> boardView::Eye()
{
	static PerRun<Ref<Camera>> eye; // the camera of the last board that was asked for
	if (!*eye)
		if (const Ref<Object> camera = FindObject("/Editor/Camera/EidtCamera"))
			eye = camera->Get<Camera>();
	return *eye;
}

Ref<CameraHandler> boardView::View()
{
	const Ref<Camera> eye = Eye();
	return eye ? eye->GetObject().Get<CameraHandler>() : nullptr;
}

Vec3 boardView::Middle()
{
	const Ref<Camera> eye = Eye();
	return eye ? eye->ViewportToRay(Vec2(0.5f)).OnGround().value_or(Vec3(0)) : Vec3(0);
}

bool boardView::IsInView(const Ref<Object> &block)
{
	constexpr Rect seen{0.1f, 0.1f, 0.9f, 0.72f};
	const Ref<Camera> eye = Eye();
	return block && eye && seen.Contains(Vec2(eye->WorldToViewport(MiddleOf(*block)))) &&
		   !homeScreen::IsCovered(Vec2(eye->WorldToScreen(MiddleOf(*block))));
}
