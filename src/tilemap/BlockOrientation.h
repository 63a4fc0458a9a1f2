#pragma once

#include <array>

// How a block of a map of walls is turned, so that it goes on into its neighbours: a corner, an edge, a piece in the
// middle.
enum class BlockOrientation {
	Default,
	Empty,
	Bottom_Left,
	Bottom_Alone,
	Bottom_Right,
	Bottom_Surrounded,
	Right_Alone,
	Centre_Alone,
	Left_Alone,
	Centre_Surrounded,
	Top_Right,
	Top_Alone,
	Top_Left,
	Top_Surrounded,
	Right_Surrounded,
	Left_Surrounded,
	Centre_Horizontal_Surrounded,
	Centre_Vertical_Surrounded,
	Top_Right_Inner_Corner,
	Top_Left_Inner_Corner,
	Bottom_Right_Inner_Corner,
	Bottom_Left_Inner_Corner,
	Right_Diagonal,
	Left_Diagonal,
	Lower_Right_Filled_Diagonal,
	Lower_Left_Filled_Diagonal,
	Upper_Right_Filled_Diagonal,
	Upper_Left_Filled_Diagonal,
	Cross_Hub,
	Downward_T_Hub,
	Upward_T_Hub,
	Leftward_T_Hub,
	Rightward_T_Hub,
	Border_Bottom_Left,
	Border_Bottom_Right,
	Border_Top_Left,
	Border_Top_Right,
	Diagonal_Gate_Left,
	Diagonal_Gate_Right,
	Fork_Bottom_Left,
	Fork_Bottom_Right,
	Fork_Top_Left,
	Fork_Top_Right,
	Funnel_Bottom,
	Funnel_Left,
	Funnel_Right,
	Funnel_Top,
	Taper_Bottom_Left,
	Taper_Bottom_Right,
	Taper_Left_Bottom,
	Taper_Left_Top,
	Taper_Right_Bottom,
	Taper_Right_Top,
	Taper_Top_Left,
	Taper_Top_Right,
};

// Which neighbours of a cell are filled: column by column from the left, each from the top; the cell itself is [1][1].
using BlockNeighbours = std::array<std::array<bool, 3>, 3>;

BlockOrientation OrientationOf(const BlockNeighbours &filled);
