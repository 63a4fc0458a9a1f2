#pragma once

#include "garden/rules/Board.h"

// Finds where things lie on a board, and where new ones have room. Everything is searched row by row, so the first one
// found is the highest, and of a row the one with the lowest column.

// Returns the squared distance between two cells, which is enough to find the nearest.
int SquareOfWay(Cell from, Cell to);

// The first element of a kind, whatever its count and the ground; 0 when there is none.
PieceId FindAnywhere(const Board &board, int element);
// The first element of a kind on open ground, whatever its count; 0 when there is none.
PieceId FindOpen(const Board &board, int element);
// The first element on open ground that is of this kind, or of the isotope with this number; 0 when there is none.
PieceId FindOpenOrIsotope(const Board &board, int element);
// The cells of all elements of a kind on unlocked and healed land. Elements in the fog count only with `withFog`.
std::vector<Cell> CellsOf(const Board &board, int element, bool withFog = false);
// The cell of the nearest element with exactly this number, including its count. Elements in the fog are found, too.
std::optional<Cell> NearestCellOf(const Board &board, int element, Cell from);
// All elements on the board, each once.
std::vector<int> ElementsOn(const Board &board);

// The free cells that share an edge with a cell.
std::vector<Cell> FreeCellsAround(const Board &board, Cell cell);
// The free place nearest to the middle of the board.
std::optional<Cell> FindEmptyBlock(const Board &board, int width, int height);
bool HasEmptyBlockPredistribution(const Board &board); // whether any cell is free
// A free cell that continues a line of equal elements: beside the cell, opposite to an equal neighbour; or else the
// nearest free one.
std::optional<Cell> FreeCellInLine(const Board &board, Cell cell, int element);
// The first free place for an element that touches an area, a corner being enough.
std::optional<Cell> FreeSpotBeside(const Board &board, const Area &area, int element);

// The pieces that lose their fog together with this one: a flood fill through the fog, which spreads from this piece
// and from all others that can be moved.
std::vector<PieceId> FogGroup(const Board &board, PieceId piece);
// An element beside that group that lies on open ground and cannot be moved: when the player has freed it, the fog of
// the group lifts. 0 when there is none.
PieceId WhatHoldsFog(const Board &board, PieceId piece);

// Where each of several elements will lie around a cell, in their order: beside an equal one that can combine and lies
// in view, or else on the nearest free spot. The list ends at the first one without room.
std::vector<Cell> SpotsFor(const Board &board, const std::vector<int> &elements, Cell around, const Area &view = {});
