#pragma once

#include "server/GameData.h"

#include <array>
#include <limits>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

// Keeps a record of what came on which day. Prints a line at the end of each day, and in the end a summary.
class Diary {
public:
	enum Kind { Level, Land, LandElsewhere, Find, Task, Kinds };

	explicit Diary(const GameData &tables);

	// Notes something that the player has got. Only the first time counts.
	void Note(Kind kind, int number);
	void NoteTask(int task, bool isDone);

	// What the player has at the end of a day.
	struct Evening {
		int gold = 0, wands = 0, diamonds = 0;
		int leastEnergy = std::numeric_limits<int>::max(); // the least of the day
		int freeCells = 0, cells = 0;
		int moves = 0;
		std::set<std::string> waits; // what he lacked for a move, such as "energy"
		std::string savings;         // what he has bought after saving for it, and what he still saves for
	};
	void EndDay(const Evening &evening);
	void End() const;

private:
	bool IsNewInItself(Kind kind, int number);

	const QVGame::Element &mElements;
	const QVGame::Achievement &mTasks;
	std::set<int> mOfCalendar; // elements that the calendar of the month gives
	std::set<std::pair<Kind, int>> mNoted;
	std::set<int> mCounted;        // what tasks have counted so far
	std::map<int, int> mOpenTasks; // by the number of the task, the day on which it was opened
	std::array<int, Kinds> mCounts{};

	int mDay = 1;
	int mNew = 0, mNewOfCalendar = 0; // today
	std::vector<int> mEmptyDays, mDaysOfCalendar;
	std::set<std::string> mWaits;
};
