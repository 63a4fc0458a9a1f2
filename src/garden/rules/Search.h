#pragma once

#include "garden/rules/Board.h"

// Finds where things lie on a board, and where new ones have room. Everything is searched row by row, so the first one
// found is the highest, and of a row the one with the lowest column.

// How far it is from one cell to another, squared: enough to find the nearest.
int SquareOfWay(Cell from, Cell to);

// The first one of a kind, whatever its count and the ground; 0 when there is none.
PieceId FindAnywhere(const Board &board, int element);
// The same, but on open ground.
PieceId FindOpen(const Board &board, int element);
// The same, but one of the isotope that has this number will do, too.
PieceId FindOpenOrIsotope(const Board &board, int element);
// Where elements of a kind lie on unlocked and healed land. Those in the fog count only when asked for.
std::vector<Cell> CellsOf(const Board &board, int element, bool withFog = false);
// Where the nearest one lies, with exactly this count, also in the fog.
std::optional<Cell> NearestCellOf(const Board &board, int element, Cell from);
// All elements that there are, each once.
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

// The pieces that lose their fog together with this one: all that touch, on from each that could be moved.
std::vector<PieceId> FogGroup(const Board &board, PieceId piece);
// What stands beside that group in the open and cannot be moved: the player has to deal with it to clear the fog. 0
// when there is nothing.
PieceId WhatHoldsFog(const Board &board, PieceId piece);

// Where each of several elements will lie around a cell, in their order: beside an equal one that can combine and lies
// in view, or else on the nearest free spot. The list ends at the first one without room.
std::vector<Cell> SpotsFor(const Board &board, const std::vector<int> &elements, Cell around, const Area &view = {});
