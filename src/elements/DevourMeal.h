#pragma once

// What becomes of an element that eats another one. It gains the points that the food brings, which stand in its count,
// and turns into something else when it is full, or at once when the food or the eater knows of no points.
struct DevourMeal {
	int element = 0;      // that stands there then, without its points; 0: it does not want that
	int points = 0;       // that it has then
	int gained = 0;       // by this
	bool isAtEnd = false; // a landscape that cannot grow any more: what it is fed may be worth something else

	static DevourMeal Of(int eater, int food);
	// Whether the player can feed it that: the food says who eats it, and the eater is not full.
	static bool IsWanted(int eater, int food);
};
