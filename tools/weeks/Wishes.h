#pragma once

#include "server/GameData.h"

#include <map>
#include <set>
#include <string>
#include <vector>

// What he wants and cannot pay, and how long he saves for it. Times are hours.
class Savings {
public:
	// Whether he gets it, which is what isEnough says.
	bool Pay(const std::string &what, bool isEnough, double now);
	// For the diary: for what he has saved since the last time, and for what he still does.
	std::string Tell();

private:
	std::map<std::string, double> mSince;
	std::set<std::string> mLacking;
	std::string mGot;
};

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
