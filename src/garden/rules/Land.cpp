#include "garden/rules/Land.h"

#include "garden/SaveSchedule.h"

#include <algorithm>
#include <utility>

Land::Land(int width, int height) : mWidth(width), mHeight(height), mPatches(width * height) {}

bool Land::Contains(const Area &area) const
{
	return Contains(area.anchor) && area.anchor.x + area.width <= mWidth && area.anchor.y + area.height <= mHeight;
}

void Land::Set(Cell cell, const Patch &patch)
{
	const Patch old = std::exchange(mPatches[cell.y * mWidth + cell.x], patch);
	if (patch.health != old.health)
		onChange(SaveMapFlags::TileLayer4);
	if (patch.fog != old.fog)
		onChange(SaveMapFlags::TileLayer5);
}

std::vector<Cell> Land::CellsOf(int area) const
{
	std::vector<Cell> cells;
	for (Cell cell; cell.y < mHeight; cell.y++)
		for (cell.x = 0; cell.x < mWidth; cell.x++)
			if (At(cell).area == area)
				cells.push_back(cell);
	return cells;
}

int Land::Heal(Cell cell, int points)
{
	if (!Contains(cell) || IsHealed(cell))
		return points;
	Patch patch = At(cell);
	const int taken = std::min(points, patch.requiredHealth - patch.health);
	patch.health += taken;
	Set(cell, patch);
	return points - taken;
}

std::optional<Cell> Land::NextSick() const
{
	for (Cell cell{0, mHeight - 1}; cell.y >= 0; cell.y--)
		for (cell.x = 0; cell.x < mWidth; cell.x++)
			if (!IsHealed(cell))
				return cell;
	return std::nullopt;
}

int Land::HealNext(int points)
{
	int healed = 0;
	for (std::optional<Cell> sick; points > 0 && (sick = NextSick()); healed += IsHealed(*sick))
		points = Heal(*sick, points);
	return healed;
}

bool Land::IsUnlocked(Cell cell) const
{
	return Contains(cell) && (mLockedAreas.empty() || !mLockedAreas.contains(At(cell).area));
}

bool Land::IsHealed(Cell cell) const
{
	return Contains(cell) && (At(cell).requiredHealth <= 0 || At(cell).health >= At(cell).requiredHealth);
}

bool Land::IsClear(Cell cell) const
{
	return Contains(cell) && At(cell).fog == 0;
}

bool Land::IsUsable(Cell cell) const
{
	return Contains(cell) && At(cell).requiredHealth >= 0;
}

bool Land::Holds(const Area &area, bool (Land::*test)(Cell) const) const
{
	for (int y = 0; y < area.height; y++)
		for (int x = 0; x < area.width; x++)
			if (!(this->*test)(area.anchor + Cell{x, y}))
				return false;
	return true;
}
