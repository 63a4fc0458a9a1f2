#pragma once

// The result of a meal: what an element becomes when it eats another one. It gains the points that the food brings,
// which stand in its count, and turns into something else when it is full, or at once when the food brings no points or
// the eater counts none.
struct DevourMeal {
	int element = 0;      // what the eater is afterwards, without its points; 0: it refuses the food
	int points = 0;       // the eater's points afterwards
	int gained = 0;       // the points that this meal has brought
	bool isAtEnd = false; // a landscape at its limit: food may give the player something else instead

	static DevourMeal Of(int eater, int food);
	// Whether the player can give this food to this eater: the food's row names the eater, and the eater is not full.
	static bool IsWanted(int eater, int food);
};
