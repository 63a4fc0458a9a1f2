#include "tilemap/BlockOrientation.h"

#include <string_view>

namespace {
using enum BlockOrientation;

// The eight neighbours row by row from the top left: # is filled, . is empty, - may be either. Each of the 256 cases
// fits at least one line; the first one that fits counts.
constexpr struct {
	std::string_view neighbours;
	BlockOrientation orientation;
} patterns[] = {
	{"-#-.##.-", Bottom_Left},
	{"-##.#-..", Bottom_Left},
	{".#-.#-.#", Bottom_Left},
	{"##-.#-..", Bottom_Left},
	{"-#-..-.-", Bottom_Alone},
	{"-#-#.-.#", Bottom_Right},
	{"##.#.-.-", Bottom_Right},
	{"-###...-", Bottom_Right},
	{"-#.#.#.-", Bottom_Right},
	{"-#-###.-", Bottom_Surrounded},
	{"-#-##-.#", Bottom_Surrounded},
	{"#####-.-", Bottom_Surrounded},
	{"-.-#.-.-", Right_Alone},
	{"-.#....-", Centre_Alone},
	{"-....#.-", Centre_Alone},
	{"-.#..-.#", Centre_Alone},
	{"#.-..-..", Centre_Alone},
	{"..-....-", Centre_Alone},
	{"-.-.#-.-", Left_Alone},
	{".######.", Centre_Surrounded},
	{"########", Centre_Surrounded},
	{"##.##.##", Centre_Surrounded},
	{"-.##.-#-", Top_Right},
	{"#.-#.-#.", Top_Right},
	{"..-#.##-", Top_Right},
	{"..-#.-##", Top_Right},
	{"-.-..-#-", Top_Alone},
	{"#.-.#-#-", Top_Left},
	{"-.-.#.##", Top_Left},
	{"-...###-", Top_Left},
	{"-.#.#.#-", Top_Left},
	{"-.###-#-", Top_Surrounded},
	{"#.-##-#-", Top_Surrounded},
	{"-.-#####", Top_Surrounded},
	{"-###.-#-", Right_Surrounded},
	{"-#-#.-##", Right_Surrounded},
	{"##-#.##-", Right_Surrounded},
	{"##-.#-#-", Left_Surrounded},
	{"-#-.###-", Left_Surrounded},
	{"-##.#-##", Left_Surrounded},
	{"-.-##-.-", Centre_Horizontal_Surrounded},
	{"-#-..-#-", Centre_Vertical_Surrounded},
	{"##.#####", Top_Right_Inner_Corner},
	{".#######", Top_Left_Inner_Corner},
	{"#######.", Bottom_Right_Inner_Corner},
	{"#####.##", Bottom_Left_Inner_Corner},
	{"#......#", Right_Diagonal},
	{"..#..#..", Left_Diagonal},
	{"-###.#..", Lower_Right_Filled_Diagonal},
	{"##-.#..#", Lower_Left_Filled_Diagonal},
	{"#..#.-##", Upper_Right_Filled_Diagonal},
	{"..#.###-", Upper_Left_Filled_Diagonal},
	{".#.##.#.", Cross_Hub},
	{".#..#...", Border_Bottom_Left},
	{".#.#....", Border_Bottom_Right},
	{"....#.#.", Border_Top_Left},
	{"...#..#.", Border_Top_Right},
	{".#.####.", Fork_Bottom_Left},
	{".#.##.##", Fork_Bottom_Right},
	{"##.##.#.", Fork_Top_Left},
	{".####.#.", Fork_Top_Right},
	{"#####.#.", Funnel_Bottom},
	{".####.##", Funnel_Left},
	{"##.####.", Funnel_Right},
	{".#.#####", Funnel_Top},
	{"...##.#-", Taper_Bottom_Left},
	{"...##-#.", Taper_Bottom_Left},
	{"-#.#..#.", Taper_Left_Bottom},
	{".#.#.##.", Taper_Left_Top},
	{".##.#.#.", Taper_Right_Bottom},
	{".#..#.#-", Taper_Right_Top},
	{".#-##...", Taper_Top_Left},
	{"##.##...", Taper_Top_Right},
};

bool Fits(std::string_view pattern, const BlockNeighbours &filled)
{
	std::size_t place = 0;
	for (int y = 0; y < 3; y++)
		for (int x = 0; x < 3; x++) {
			if (x == 1 && y == 1)
				continue;
			const char wanted = pattern[place++];
			if (wanted != '-' && (wanted == '#') != filled[x][y])
				return false;
		}
	return true;
}
}

BlockOrientation OrientationOf(const BlockNeighbours &filled)
{
	if (!filled[1][1])
		return Empty;
	for (const auto &pattern : patterns)
		if (Fits(pattern.neighbours, filled))
			return pattern.orientation;
	return Default;
}
