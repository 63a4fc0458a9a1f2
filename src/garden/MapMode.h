#pragma once

// The player's maps.
enum eMapMode { eMM_MainGame, eMM_Instancing1, eMM_ActivityMap, eMM_Num };

// The scene of a map, the screens over it, and how many cells a side of it has.
struct MapKind {
	const char *scene;
	const char *screens;
	int size;
};
constexpr MapKind mapKinds[eMM_Num] = {
	{"campsite", "UILogin", 45}, {"campsite2", "UINewMap", 40}, {"activity", "UINewMap", 20}};

// The number by which the server knows a map.
constexpr int GameRuleOf(eMapMode mode)
{
	return mode + 1000;
}
