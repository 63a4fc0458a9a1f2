#pragma once

#include "server/GameData.h"

#include <map>
#include <set>
#include <string>
#include <vector>

// What the guest wants and cannot pay yet, and how long he saves for it. Times are in hours.
class Savings {
public:
	// Returns `isEnough`. If it is false, he saves for the thing from now on.
	bool Pay(const std::string &what, bool isEnough, double now);
	// Returns a text for the diary: what he has got since the last call after saving for it, and what he still saves
	// for.
	std::string Tell();

private:
	std::map<std::string, double> mSince;
	std::set<std::string> mLacking;
	std::string mGot;
};

// What the guest wants: what his tasks and the closed lands ask for, and what leads there.
class Wishes {
public:
	explicit Wishes(const GameData &tables);

	// Finds out the present wishes.
	void Read(const std::set<int> &tasksOfTheDay);
	int Before(int element) const; // the one before it in its chain; 0 for the first

	std::set<int> counted; // numbers of what tasks count; for an element that is to be made, its id
	std::set<int> wanted;  // elements to be made
	std::set<int> parts;   // `wanted`, and all that they are made of
	std::set<int> givers;  // what gives some of `parts`
	std::set<int> asked;   // elements to be tapped or worked on

private:
	const QVGame::Element &mElements;
	const QVGame::Achievement &mTasks;
	std::map<int, int> mBefore;
	std::map<int, std::vector<int>> mGifts; // by element, what a tap on it may bring
};
