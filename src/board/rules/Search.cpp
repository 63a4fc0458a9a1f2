#include "board/rules/Search.h"

#include <algorithm>

namespace {
template <class Test>
PieceId FindFirst(const Board &board, Test test)
{
	for (PieceId piece : board.Pieces())
		if (board.IsOpen(piece) && test(*board.Find(piece)))
			return piece;
	return 0;
}

// Sharing an edge with a piece.
std::vector<PieceId> Touching(const Board &board, PieceId piece)
{
	std::vector<PieceId> touching;
	const Area &area = board.Find(piece)->area;
	for (int y = -1; y <= area.height; y++)
		for (int x = -1; x <= area.width; x++) {
			const Cell cell = area.anchor + Cell{x, y};
			const PieceId other = board.At(cell);
			if (other && other != piece && area.Touches({cell}) && std::ranges::find(touching, other) == touching.end())
				touching.push_back(other);
		}
	return touching;
}

std::optional<Cell> SpotBesideEqual(
	const Board &board, int element, Cell around, const Area &view, const Board::Room &room)
{
	const ElementRule *rule = board.RuleOf(element);
	if (!rule || !rule->canCombine)
		return std::nullopt;
	std::optional<Cell> best;
	int shortest = 0;
	for (int y = 0; y < view.height; y++) {
		for (int x = 0; x < view.width; x++) {
			const Cell cell = view.anchor + Cell{x, y};
			const Piece *equal = board.Find(board.AnchoredAt(cell));
			if (!equal || equal->element != element || !board.GetLand().IsUnlocked(cell) ||
				!board.GetLand().IsHealed(cell))
				continue;
			for (Cell free : FreeCellsAround(board, cell)) {
				const Cell way{free.x - around.x, free.y - around.y};
				const int length = way.x * way.x + way.y * way.y;
				if ((best && length >= shortest) || !board.IsFree(board.AreaOf(element, free), room))
					continue;
				best = free;
				shortest = length;
			}
		}
	}
	return best;
}
}

PieceId FindOpen(const Board &board, int element)
{
	return FindFirst(
		board, [&](const Piece &piece) { return elementId::KindOf(piece.element) == elementId::KindOf(element); });
}

PieceId FindOpenOrIsotope(const Board &board, int element)
{
	const int kind = elementId::KindOf(element);
	return kind <= 0 ? 0 : FindFirst(board, [&](const Piece &piece) {
		return elementId::KindOf(piece.element) == kind || piece.rule->isotope == kind;
	});
}

std::vector<Cell> CellsOf(const Board &board, int element, bool withFog)
{
	std::vector<Cell> cells;
	const Land &land = board.GetLand();
	for (PieceId piece : board.Pieces()) {
		const Cell cell = board.Find(piece)->area.anchor;
		if (elementId::KindOf(board.Find(piece)->element) == elementId::KindOf(element) && land.IsUnlocked(cell) &&
			land.IsHealed(cell) && (withFog || land.IsClear(cell)))
			cells.push_back(cell);
	}
	return cells;
}

std::vector<Cell> FreeCellsAround(const Board &board, Cell cell)
{
	std::vector<Cell> free;
	for (Cell way : {Cell{1, 0}, {0, -1}, {-1, 0}, {0, 1}})
		if (board.IsFree({cell + way}))
			free.push_back(cell + way);
	return free;
}

std::optional<Cell> FreeSpotBeside(const Board &board, const Area &area, int element)
{
	for (int y = -1; y <= area.height; y++) {
		for (int x = -1; x <= area.width; x++) {
			const Area spot = board.AreaOf(element, area.anchor + Cell{x, y});
			if (!spot.Overlaps(area) && board.IsFree(spot))
				return spot.anchor;
		}
	}
	return std::nullopt;
}

std::vector<PieceId> FogGroup(const Board &board, PieceId piece)
{
	std::vector<PieceId> group{piece};
	const Land &land = board.GetLand();
	for (std::size_t i = 0; i < group.size(); i++) {
		if (i > 0 && !board.Find(group[i])->rule->isMovable)
			continue;
		for (PieceId other : Touching(board, group[i])) {
			const Cell cell = board.Find(other)->area.anchor;
			if (!land.IsClear(cell) && land.IsUnlocked(cell) && std::ranges::find(group, other) == group.end())
				group.push_back(other);
		}
	}
	return group;
}

PieceId WhatHoldsFog(const Board &board, PieceId piece)
{
	const Land &land = board.GetLand();
	for (PieceId member : FogGroup(board, piece))
		for (PieceId other : Touching(board, member)) {
			const Piece &beside = *board.Find(other);
			if (!beside.rule->isMovable && land.IsClear(beside.area.anchor) && land.IsUnlocked(beside.area.anchor))
				return other;
		}
	return 0;
}

std::vector<Cell> SpotsFor(const Board &board, const std::vector<int> &elements, Cell around, const Area &view)
{
	std::vector<Cell> spots;
	Board::Room room;
	for (int element : elements) {
		std::optional<Cell> spot = SpotBesideEqual(board, element, around, view, room);
		const Area size = board.AreaOf(element, {});
		if (!spot)
			spot = board.NearestFreeSpot(around, size.width, size.height, room);
		if (!spot)
			break;
		room.taken.push_back(board.AreaOf(element, *spot));
		spots.push_back(*spot);
	}
	return spots;
}
