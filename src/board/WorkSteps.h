#pragma once

#include <string>

class Object;

// The steps of a larger work on a block. Each step is an element of its own, and a bar over the block shows how many
// are done.
struct WorkSteps {
	int current = 0; // the current step, from 1; 0: there are no steps
	int all = 0;
	bool isRuin = false; // whether the first step is marked in red

	static WorkSteps Read(const std::string &param); // "2#3" is the second of three

	// Draws the steps on a bar: those that are done, with a line after each, and the current one in a lighter colour.
	void ShowOn(Object &bar) const;
};
