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
		int area = 0;           // 0: belongs to none and is never locked
		int requiredHealth = 0; // below 0 nothing can ever stand here
		int health = 0;
		int fog = 0; // 0: clear
	};

	Land(int width, int height);

	int Width() const { return mWidth; }
	int Height() const { return mHeight; }
	bool Contains(Cell cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < mWidth && cell.y < mHeight; }
	bool Contains(const Area &area) const;

	const Patch &At(Cell cell) const { return mPatches[cell.y * mWidth + cell.x]; }
	void Set(Cell cell, const Patch &patch);
	// Healing or fog has changed: its kind (SaveMapFlags).
	Handler<int> onChange;

	void LockArea(int area) { mLockedAreas.insert(area); }
	void UnlockArea(int area) { mLockedAreas.erase(area); }
	const std::set<int> &LockedAreas() const { return mLockedAreas; }
	std::vector<Cell> CellsOf(int area) const;
	// An area that may be opened lies in mist, and what is there can be seen already.
	void SetMist(int area) { mMistyAreas.insert(area); }
	bool IsInMist(int area) const { return mLockedAreas.contains(area) && mMistyAreas.contains(area); }

	// Gives healing points to a cell and returns those that it does not need.
	int Heal(Cell cell, int points);
	// Where healing is needed next: in the lowest row on the screen, from column 0 on. None when all is well.
	std::optional<Cell> NextSick() const;
	// Gives points to one after the other, until none are left or all is well. Returns how many cells have got well.
	int HealNext(int points);

	// All of these are false outside the board.
	bool IsUnlocked(Cell cell) const;
	bool IsHealed(Cell cell) const;
	bool IsClear(Cell cell) const;
	bool IsUsable(Cell cell) const; // something may stand here one day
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
