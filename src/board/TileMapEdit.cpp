#include "board/TileMapEdit.h"

#include "board/BoardCounters.h"
#include "board/GameElements.h"
#include "board/TileMapEditorManager.h"
#include "board/rules/ElementId.h"
#include "core/GameTool.h"
#include "core/GlobalEventManager.h"
#include "core/QVAudioSgl.h"
#include "elements/ElementFactory.h"
#include "engine/World.h"
#include "engine/input/Collider.h"
#include "engine/motion/Tweens.h"
#include "tilemap/OrientedBlock.h"

#include <cmath>

DESCRIBE(TileMapEdit)

namespace {
constexpr float HeightStep = 0.001f;
constexpr float SelectedHeight = 0.2f;
constexpr float LeanWay = 0.3f; // how far a block leans towards the one it would combine with

std::string NameOf(Cell cell)
{
	return std::to_string(cell.x) + "_" + std::to_string(cell.y);
}

Ref<Object> ShownPart(const Object &block)
{
	Ref<BlockSet> look = block.Get<BlockSet>();
	return look ? look->currentObject : nullptr;
}
}

Vec3 TileMapEdit::GetTilePos(const Land &land, Cell cell, bool isSelected)
{
	const float height = (cell.x + cell.y * land.Width()) * HeightStep + (isSelected ? SelectedHeight : 0);
	return {land.Width() - 1 - cell.x, height, land.Height() - 1 - cell.y};
}

Cell TileMapEdit::GetTileByPos(const Land &land, Vec3 position)
{
	return {
		land.Width() - 1 - int(std::floor(position.x + 0.5f)), land.Height() - 1 - int(std::floor(position.z + 0.5f))};
}

void TileMapEdit::Show(Board &board)
{
	for (const Ref<Object> &child : GetObject().Children())
		DestroyNow(child);
	mBlocks.clear();
	mPreview.clear();
	mBoard = &board;
	for (PieceId piece : board.Pieces())
		MakeBlock(piece);
}

// A piece without a template keeps its cell and is not seen.
Ref<Object> TileMapEdit::MakeBlock(PieceId piece)
{
	const Piece &self = *mBoard->Find(piece);
	Ref<OrientedBlock> source = GameElements::Template(self.element);
	if (!source)
		return nullptr;
	Ref<Object> block = CopyInactive(source->GetObject());
	block->SetParent(GetObject());
	block->SetLocalPosition(GetTilePos(mBoard->GetLand(), self.area.anchor));
	mBlocks[piece] = block;
	SetName(piece);
	if (Ref<BlockSet> look = block->Get<BlockSet>()) {
		look->Show();
		if (look->currentObject)
			look->currentObject->SetLocalAngles({0, 180, 0});
	}
	if (Ref<BoxCollider> collider = block->Get<BoxCollider>())
		collider->SetCentre({(1 - self.area.width) * 0.5f, 0, (1 - self.area.height) * 0.5f});
	block->SetActive(mBoard->GetLand().IsUnlocked(self.area.anchor));
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_CREATE_BLOCK, block->Get<OrientedBlock>());
	return block;
}

void TileMapEdit::SetName(PieceId piece)
{
	BlockOf(piece)->SetName(NameOf(mBoard->Find(piece)->area.anchor));
}

Ref<Object> TileMapEdit::CreateBlockAt(Cell cell, int element)
{
	const PieceId piece = mBoard->Place(element, cell);
	return piece ? MakeBlock(piece) : nullptr;
}

void TileMapEdit::RemoveBlockAt(Cell cell)
{
	const PieceId piece = mBoard->At(cell);
	DestroyNow(BlockOf(piece));
	mBlocks.erase(piece);
	mBoard->Remove(piece);
}

Ref<Object> TileMapEdit::GetBlock(Cell cell) const
{
	return BlockOf(mBoard->AnchoredAt(cell));
}

Ref<Object> TileMapEdit::GetBlockEx(Cell cell) const
{
	return BlockOf(mBoard->At(cell));
}

Ref<Object> TileMapEdit::BlockOf(PieceId piece) const
{
	auto block = mBlocks.find(piece);
	return block == mBlocks.end() ? nullptr : block->second;
}

PieceId TileMapEdit::PieceOf(const Object &block) const
{
	for (const auto &[piece, known] : mBlocks)
		if (known.Get() == &block)
			return piece;
	return 0;
}

void TileMapEdit::Slide(PieceId piece, Vec3 to)
{
	Ref<Object> block = BlockOf(piece);
	if (!block)
		return;
	mBoard->SetSliding(piece, true);
	auto &way = block->GetOrAdd<PositionTween>();
	way.from = block->LocalPosition();
	way.to = to;
	way.duration = s_BlockMoveDt;
	way.method = TweenMethod::EaseOut;
	way.curve = {{0, 0}, {0.8f, 0.9f}, {1, 1}};
	way.SetFinishHandler([this, piece] { mBoard->SetSliding(piece, false); });
	way.Restart();
}

void TileMapEdit::SlideHome(PieceId piece)
{
	if (const Piece *self = mBoard->Find(piece))
		Slide(piece, GetTilePos(mBoard->GetLand(), self->area.anchor));
}

void TileMapEdit::Drop(const Board::Drop &drop, PieceId piece, Cell cell)
{
	mBoard->Carry(drop, piece, cell);
	for (const Board::Push &push : drop.pushes) {
		SetName(push.piece);
		SlideHome(push.piece);
	}
	if (drop.kind != Board::Drop::Combines) {
		if (drop.kind == Board::Drop::Moved)
			SetName(piece);
		return SlideHome(piece);
	}
	for (PieceId member : drop.group.members)
		Slide(member, GetTilePos(mBoard->GetLand(), cell));
	CombineImplement(drop.group, cell);
}

Routine TileMapEdit::CombineImplement(Board::Group group, Cell cell)
{
	co_await Seconds(s_BlockMoveDt);
	const Vec3 from = GetTilePos(mBoard->GetLand(), cell);
	for (PieceId member : group.members) {
		DestroyNow(BlockOf(member));
		mBlocks.erase(member);
	}
	const Board::Outcome outcome = mBoard->Combine(group, cell);
	if (outcome.results > 0) {
		BoardCounters::GetInstance().Add(eP_FenrodCount, 1);
		if (const auto &row = ElementFactory::GetInstance().ElementItem(group.element))
			QVAudioSgl::GetInstance().PlayUISoundEffect(row->mSFX_Combine);
	}
	for (const Board::Made &made : outcome.made) {
		Appear(made, from);
		PlayCombineEffect(from);
	}
	for (const Board::Made &made : outcome.leftovers)
		Appear(made, from);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_SAVE, 1);
}

// Springs out of the cell on which the group came together.
void TileMapEdit::Appear(const Board::Made &made, Vec3 from)
{
	if (!made.piece) {
		TileMapEditorManager::instance->KeepForLater(made.element);
		return;
	}
	Ref<Object> block = MakeBlock(made.piece);
	if (!block)
		return;
	block->SetLocalPosition(from);
	SlideHome(made.piece);
	PlayScaleEffect(*block);
}

void TileMapEdit::ShowPreview(const Board::Group &group, PieceId carried, Vec3 centre)
{
	HidePreview();
	for (PieceId member : group.members) {
		Ref<Object> block = member == carried ? Ref<Object>() : BlockOf(member);
		Ref<Object> shown = block ? ShownPart(*block) : nullptr;
		if (!shown)
			continue;
		Vec3 way = centre - block->LocalPosition();
		way.y = 0;
		if (glm::length(way) < 0.1f)
			continue;
		auto &lean = shown->GetOrAdd<PositionTween>();
		lean.from = Vec3(0);
		lean.to = glm::normalize(way) * LeanWay;
		lean.duration = 0.4f;
		lean.style = TweenStyle::BackAndForth;
		lean.method = TweenMethod::EaseInOut;
		lean.Restart();
		mPreview.push_back(shown);
	}
}

void TileMapEdit::HidePreview()
{
	for (const Ref<Object> &shown : mPreview) {
		if (!shown)
			continue;
		if (Ref<PositionTween> lean = shown->Get<PositionTween>())
			Destroy(lean);
		shown->SetLocalPosition(Vec3(0));
	}
	mPreview.clear();
}

void TileMapEdit::PlayScaleEffect(Object &block)
{
	auto &bounce = block.GetOrAdd<ScaleTween>();
	bounce.from = Vec3(1);
	bounce.to = Vec3(1.25f);
	bounce.duration = 0.5f;
	bounce.method = TweenMethod::EaseInOut;
	bounce.curve = {{0, 0}, {0.5f, 1}, {1, 0}};
	bounce.Restart();
}

void TileMapEdit::PlayCombineEffect(Vec3 position)
{
	GameTool::PlayParticle("effect_hecheng", GetObject(), position, 1);
}
