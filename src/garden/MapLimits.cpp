#include "garden/MapLimits.h"

#include "engine/Text.h"

void MapLimits::InitMapLockLevel(const std::string &levels)
{
	const std::vector<std::string> parts = Split(levels, '#');
	if (parts.size() < 2)
		return;
	auto read = [&](std::size_t place, int otherwise) {
		return place < parts.size() ? TryReadInt(parts[place]).value_or(otherwise) : otherwise;
	};
	(*s_LevelLock)[eMM_MainGame] = read(0, (*s_LevelLock)[eMM_MainGame]);
	(*s_LevelLock)[eMM_Instancing1] = read(1, (*s_LevelLock)[eMM_Instancing1]);
	s_ShopNum = read(2, s_ShopNum);
}
