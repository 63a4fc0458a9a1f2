#pragma once

#include "server/GameData.h"

#include <map>
#include <set>
#include <vector>

// What the guest is after: what his tasks and the closed lands ask for, and what leads there.
class Wishes {
public:
	explicit Wishes(const GameData &tables);

	// As things are now.
	void Read(const std::set<int> &tasksOfTheDay);
	int Before(int element) const; // in its chain; 0 for the first

	std::set<int> counted; // what tasks count, by its number; that of an element when it is to be made
	std::set<int> wanted;  // elements to be made,
	std::set<int> parts;   // those and all that they are made of,
	std::set<int> givers;  // and what gives some of that
	std::set<int> asked;   // to be tapped or worked on

private:
	const QVGame::Element &mElements;
	const QVGame::Achievement &mTasks;
	std::map<int, int> mBefore;
	std::map<int, std::vector<int>> mGifts; // what a tap may bring
};
