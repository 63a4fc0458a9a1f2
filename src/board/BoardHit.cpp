#include "board/BoardHit.h"

#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "engine/Camera.h"
#include "engine/Object.h"
#include "engine/ui/TouchCamera.h"

BoardHit HitBoard(Vec2 pixel)
{
	const Board *board = TheBoard();
	const Ref<Camera> eye = boardView::Eye();
	if (!board || !eye)
		return {};

	const Ray ray = eye->ScreenToRay(pixel);
	BoardHit hit;
	if (const std::optional<Vec3> point = ray.OnGround()) {
		hit.kind = BoardHit::Ground;
		hit.cell = boardView::CellAt(board->GetLand(), *point);
		hit.place = *point;
	}
	if (const Ref<Object> above = TouchCamera::Topmost(*eye, MaskOf({"PlayerUI", "Bubble", "Tuvo"}), pixel)) {
		const bool isWidget = above->GetLayer() == LayerOf("PlayerUI");
		hit.kind = isWidget ? BoardHit::Widget : BoardHit::Creature;
		hit.object = above;
		return hit;
	}
	const Piece *piece = board->Find(board->At(hit.cell));
	// A block that slides or flies is seen elsewhere than on its cell, so it cannot be hit there.
	if (hit.kind == BoardHit::Ground && piece && !piece->isSliding && !piece->isAway) {
		hit.kind = BoardHit::Block;
		hit.piece = piece->id;
		hit.object = TileMapEditorManager::instance->Elements()->BlockOf(piece->id);
	}
	return hit;
}
