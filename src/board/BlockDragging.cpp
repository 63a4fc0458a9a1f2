#include "board/BlockDragging.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "engine/Camera.h"
#include "engine/Object.h"
#include "tilemap/CameraHandler.h"

DESCRIBE(BlockDragging)

namespace {
constexpr float CarryHeight = 5;
}

void BlockDragging::Begin(Board &board, TileMapEdit &blocks)
{
	mPiece = 0;
	mBoard = &board;
	mBlocks = blocks;
	if (Ref<Camera> camera = TileMapEditorManager::instance->EditCamera())
		camera->GetObject().Get<CameraHandler>()->isTaken = [this](Vec2 pixel) { return MovableUnder(pixel) != 0; };
}

void BlockDragging::OnEnabled()
{
	Gestures::onTouchStart.Add(Bind<&BlockDragging::OnTouchStart>(this));
	Gestures::onSwipeStart.Add(Bind<&BlockDragging::OnDragStart>(this));
	Gestures::onSwipe.Add(Bind<&BlockDragging::OnDrag>(this));
	Gestures::onSwipeEnd.Add(Bind<&BlockDragging::OnDragEnd>(this));
	Gestures::onTouchOverUI.Add(Bind<&BlockDragging::OnTouchOverUI>(this));
}

void BlockDragging::OnDisabled()
{
	Gestures::onTouchStart.Remove(Bind<&BlockDragging::OnTouchStart>(this));
	Gestures::onSwipeStart.Remove(Bind<&BlockDragging::OnDragStart>(this));
	Gestures::onSwipe.Remove(Bind<&BlockDragging::OnDrag>(this));
	Gestures::onSwipeEnd.Remove(Bind<&BlockDragging::OnDragEnd>(this));
	Gestures::onTouchOverUI.Remove(Bind<&BlockDragging::OnTouchOverUI>(this));
}

void BlockDragging::OnTouchStart(const Gesture &gesture)
{
	if (gesture.touchCount > 1)
		QuitDragState();
}

PieceId BlockDragging::MovableUnder(Vec2 position) const
{
	Ref<Camera> camera = TileMapEditorManager::instance->EditCamera();
	const std::optional<Vec3> point = camera ? camera->ScreenToRay(position).OnGround() : std::nullopt;
	if (!point || !mBoard)
		return 0;
	const PieceId piece = mBoard->At(TileMapEdit::GetTileByPos(mBoard->GetLand(), *point));
	return mBoard->CanPickUp(piece) && mBlocks->BlockOf(piece) ? piece : 0;
}

void BlockDragging::OnDragStart(const Gesture &gesture)
{
	const PieceId piece = gesture.fingerIndex == 0 ? MovableUnder(gesture.startPosition) : 0;
	if (!piece)
		return;
	mPiece = piece;
	mCell = mBoard->Find(piece)->area.anchor;
	CarryTo(gesture.position);
}

void BlockDragging::OnDrag(const Gesture &gesture)
{
	if (mPiece && gesture.fingerIndex == 0)
		CarryTo(gesture.position);
}

void BlockDragging::OnDragEnd(const Gesture &gesture)
{
	if (!mPiece || gesture.fingerIndex != 0)
		return;
	CarryTo(gesture.position);
	Drop();
}

void BlockDragging::QuitDragState()
{
	if (mPiece)
		Drop();
}

// The block floats with its middle under the finger.
void BlockDragging::CarryTo(Vec2 position)
{
	mPosition = position;
	const Piece *piece = mBoard->Find(mPiece);
	Ref<Object> block = mBlocks->BlockOf(mPiece);
	Ref<Camera> camera = TileMapEditorManager::instance->EditCamera();
	const std::optional<Vec3> point = camera ? camera->ScreenToRay(position).OnGround() : std::nullopt;
	if (!piece || !block) {
		mPiece = 0;
		return;
	}
	if (!point)
		return;
	const Vec3 anchor = *point + Vec3((piece->area.width - 1) * 0.5f, 0, (piece->area.height - 1) * 0.5f);
	block->SetLocalPosition(anchor + Vec3(0, CarryHeight, 0));
	const Cell cell = TileMapEdit::GetTileByPos(mBoard->GetLand(), anchor);
	if (cell == mCell)
		return;
	mCell = cell;
	mBlocks->ShowPreview(mBoard->CombiningAt(mPiece, cell), mPiece, TileMapEdit::GetTilePos(mBoard->GetLand(), cell));
}

void BlockDragging::Drop()
{
	const PieceId piece = std::exchange(mPiece, 0);
	mBlocks->HidePreview();
	if (!mBoard->Find(piece))
		return;
	const Board::Drop drop = mBoard->PlanDrop(piece, mCell);
	mBlocks->Drop(drop, piece, mCell);
	if (drop.kind == Board::Drop::Moved)
		TileMapEditorManager::instance->SaveMap(SaveMapFlags::TileLayer1);
}
