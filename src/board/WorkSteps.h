#pragma once

#include <string>

class Object;

// A larger work has steps, each of which is an element of its own. A bar over the block shows how far it is.
struct WorkSteps {
	int current = 0; // from 1; 0: it has none
	int all = 0;
	bool isRuin = false; // its first step is marked in red

	static WorkSteps Read(const std::string &param); // "2#3" is the second of three

	// What is done, with a line after each step, and what is under way in a lighter colour.
	void ShowOn(Object &bar) const;
};
