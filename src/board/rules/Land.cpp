#include "board/rules/Land.h"

Land::Land(int width, int height) : mWidth(width), mHeight(height), mPatches(width * height) {}

bool Land::Contains(const Area &area) const
{
	return Contains(area.anchor) && area.anchor.x + area.width <= mWidth && area.anchor.y + area.height <= mHeight;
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

bool Land::IsOpen(const Area &area) const
{
	for (int y = 0; y < area.height; y++)
		for (int x = 0; x < area.width; x++)
			if (!IsOpen(area.anchor + Cell{x, y}))
				return false;
	return true;
}
