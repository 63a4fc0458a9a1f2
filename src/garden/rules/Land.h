#pragma once

#include "engine/Handler.h"
#include "garden/rules/Cell.h"

#include <optional>
#include <set>
#include <vector>

// The ground of a board: which cells lie in a locked area, need healing, or lie in fog. Elements can only be used,
// moved and made on open ground.
class Land {
public:
	struct Patch {
		int area = 0;           // 0: the cell belongs to no area, and is never locked
		int requiredHealth = 0; // healing points that the cell needs; below 0 nothing can ever stand here
		int health = 0;
		int fog = 0; // 0: no fog
	};

	Land(int width, int height);

	int Width() const { return mWidth; }
	int Height() const { return mHeight; }
	bool Contains(Cell cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < mWidth && cell.y < mHeight; }
	bool Contains(const Area &area) const;

	const Patch &At(Cell cell) const { return mPatches[cell.y * mWidth + cell.x]; }
	void Set(Cell cell, const Patch &patch);
	// Called when healing or fog has changed, with its kind (SaveMapFlags).
	Handler<int> onChange;

	void LockArea(int area) { mLockedAreas.insert(area); }
	void UnlockArea(int area) { mLockedAreas.erase(area); }
	const std::set<int> &LockedAreas() const { return mLockedAreas; }
	std::vector<Cell> CellsOf(int area) const;
	// Marks a closed area that the player may open now. It lies in mist, through which its elements can be seen.
	void SetMist(int area) { mMistyAreas.insert(area); }
	bool IsInMist(int area) const { return mLockedAreas.contains(area) && mMistyAreas.contains(area); }

	// Gives healing points to a cell, and returns the points that are left over.
	int Heal(Cell cell, int points);
	// Returns the cell to heal next: in the lowest row on the screen, from column 0 on. Returns nothing when no cell is
	// sick.
	std::optional<Cell> NextSick() const;
	// Gives healing points to one sick cell after the other, until no points are left or all cells are healed. Returns
	// how many cells have been healed.
	int HealNext(int points);

	// All of these are false outside the board.
	bool IsUnlocked(Cell cell) const;
	bool IsHealed(Cell cell) const;
	bool IsClear(Cell cell) const;
	bool IsUsable(Cell cell) const; // whether anything can ever stand here
	bool IsOpen(Cell cell) const { return IsUnlocked(cell) && IsHealed(cell) && IsClear(cell) && IsUsable(cell); }
	bool IsOpen(const Area &area) const { return Holds(area, &Land::IsOpen); }
	bool IsUsable(const Area &area) const { return Holds(area, &Land::IsUsable); }
	// Whether something can lie there, even if nobody may use it yet.
	bool CanBear(const Area &area) const { return IsUsable(area) && Holds(area, &Land::IsHealed); }

private:
	bool Holds(const Area &area, bool (Land::*test)(Cell) const) const;

	int mWidth;
	int mHeight;
	std::vector<Patch> mPatches;
	std::set<int> mLockedAreas;
	std::set<int> mMistyAreas;
};
