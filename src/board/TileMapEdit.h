#pragma once

#include "board/rules/Board.h"
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Routine.h"

#include <unordered_map>

class OrientedBlock;

// The elements of the board as the player sees them: one block for each piece of the plain board, on its cell or
// sliding there. What may happen is decided by the plain board; this shows it. Each block is a child named by its cell,
// "x_y".
class TileMapEdit : public Component {
public:
	// How long a block slides, and how long a group takes to come together.
	static constexpr float s_BlockMoveDt = 0.5f;

	// Places on the ground. Each cell lies a little higher than the one before, so that later rows cover earlier ones.
	static Vec3 GetTilePos(const Land &land, Cell cell, bool isSelected = false);
	static Cell GetTileByPos(const Land &land, Vec3 position);

	// Shows a whole board in place of the one before.
	void Show(Board &board);
	bool IsShowing() const { return mBoard != nullptr; }

	// A new element on its cell, with its block. None when something is in the way; then nothing has changed.
	Ref<Object> CreateBlockAt(Cell cell, int element);
	void RemoveBlockAt(Cell cell);

	Ref<Object> GetBlock(Cell cell) const;   // anchored there
	Ref<Object> GetBlockEx(Cell cell) const; // covering the cell
	PieceId PieceOf(const Object &block) const;
	Ref<Object> BlockOf(PieceId piece) const;

	// Carries out what the board has planned for a dropped block.
	void Drop(const Board::Drop &drop, PieceId piece, Cell cell);
	// To where its piece belongs.
	void SlideHome(PieceId piece);

	// Marks the blocks that a carried one would combine with.
	void ShowPreview(const Board::Group &group, PieceId carried, Vec3 centre);
	void HidePreview();

	void PlayScaleEffect(Object &block);
	void PlayCombineEffect(Vec3 position);

private:
	Ref<Object> MakeBlock(PieceId piece);
	void SetName(PieceId piece);
	void Slide(PieceId piece, Vec3 to);
	Routine CombineImplement(Board::Group group, Cell cell);
	void Appear(const Board::Made &made, Vec3 from);

	Board *mBoard = nullptr;
	std::unordered_map<PieceId, Ref<Object>> mBlocks;
	std::vector<Ref<Object>> mPreview;

	DESCRIBED(TileMapEdit, Component)
};
