#include "garden/rules/Search.h"

#include <algorithm>

namespace {
constexpr Cell waysAround[] = {{1, 0}, {0, -1}, {-1, 0}, {0, 1}};

template <class Test>
PieceId FindFirst(const Board &board, Test test)
{
	for (PieceId piece : board.Pieces())
		if (test(*board.Find(piece)) && board.IsOpen(piece))
			return piece;
	return 0;
}

// The pieces that share an edge with this one.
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
			if (!equal || equal->element != element || !board.IsOpen(equal->id))
				continue;
			for (Cell free : FreeCellsAround(board, cell)) {
				const int length = SquareOfWay(around, free);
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

int SquareOfWay(Cell from, Cell to)
{
	return (to.x - from.x) * (to.x - from.x) + (to.y - from.y) * (to.y - from.y);
}

PieceId FindAnywhere(const Board &board, int element)
{
	for (PieceId piece : board.Pieces())
		if (elementId::KindOf(board.Find(piece)->element) == elementId::KindOf(element))
			return piece;
	return 0;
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

std::optional<Cell> NearestCellOf(const Board &board, int element, Cell from)
{
	std::vector<Cell> cells = CellsOf(board, element, true);
	std::erase_if(cells, [&](Cell cell) { return board.Find(board.AnchoredAt(cell))->element != element; });
	const auto nearest = std::ranges::min_element(cells, {}, [&](Cell cell) { return SquareOfWay(from, cell); });
	return nearest == cells.end() ? std::nullopt : std::optional(*nearest);
}

std::vector<int> ElementsOn(const Board &board)
{
	std::vector<int> elements;
	for (PieceId piece : board.Pieces())
		if (const int element = board.Find(piece)->element; std::ranges::find(elements, element) == elements.end())
			elements.push_back(element);
	return elements;
}

// The first free place for something of this size in the smallest square around a cell that has one, row by row.
static std::optional<Cell> FreeAround(const Board &board, Cell middle, int nearest, int farthest, Area size)
{
	for (int reach = nearest; reach <= farthest; reach++) {
		for (int y = -reach; y <= reach; y++) {
			for (int x = -reach; x <= reach; x++) {
				size.anchor = middle + Cell{x, y};
				if (board.IsFree(size))
					return size.anchor;
			}
		}
	}
	return std::nullopt;
}

std::optional<Cell> FreeCellInLine(const Board &board, Cell cell, int element)
{
	std::vector<Cell> cells;
	for (Cell way : {Cell{-1, 0}, {0, 1}, {1, 0}, {0, -1}})
		if (const Piece *beside = board.Find(board.At(cell + way)); beside && beside->element == element)
			cells.push_back({cell.x - way.x, cell.y - way.y});
	for (Cell way : waysAround)
		cells.push_back(cell + way);
	const auto free = std::ranges::find_if(cells, [&](Cell beside) { return board.IsFree({beside}); });
	const int farthest = std::max(board.GetLand().Width(), board.GetLand().Height()) - 1;
	return free != cells.end() ? *free : FreeAround(board, cell, 1, farthest, {});
}

std::vector<Cell> FreeCellsAround(const Board &board, Cell cell)
{
	std::vector<Cell> free;
	for (Cell way : waysAround)
		if (board.IsFree({cell + way}))
			free.push_back(cell + way);
	return free;
}

std::optional<Cell> FindEmptyBlock(const Board &board, int width, int height)
{
	const Cell middle{board.GetLand().Width() / 2, board.GetLand().Height() / 2};
	return FreeAround(board, middle, 0, std::max(middle.x, middle.y), {{}, width, height});
}

bool HasEmptyBlockPredistribution(const Board &board)
{
	return FindEmptyBlock(board, 1, 1).has_value();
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
