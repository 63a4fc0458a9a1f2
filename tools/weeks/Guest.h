#pragma once

#include "Wishes.h"
#include "config/AwardList.h"
#include "garden/MapMode.h"
#include "server/GameData.h"
#include "support/ServedGame.h"

#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

// The habits of a simulated player: when he plays, and how.
struct Habit {
	std::string_view name;
	std::vector<int> hours; // the hours of the day at which he begins
	int minutes;            // how long he plays each time
	double looking;         // seconds for which he thinks before each move
	bool mindsTasks = true; // whether he follows the tasks; if not, he serves no customers before a high level
};

// A simulated player of the real game and its server, in simulated time: he opens the game, reads its windows, takes
// presents, buys and goes from map to map. Nothing is touched on the screen: he calls the functions that a touch would
// call. What he does on a board is in Moves.h.
class Guest : public ServedGame {
public:
	explicit Guest(const Habit &habit);

	// Opens the game, and waits for the board. The time is in seconds since the first morning. Throws when no board
	// comes.
	void Open(double time);
	void Close();
	double Spent() const { return mSpent; } // seconds since he sat down

	void Pass(double seconds, float frame = 0.2f);
	// Takes the time to decide on the next move, and to read what has opened meanwhile.
	void Think();
	void GoTo(eMapMode map, int activity = -1);

	void TakePresents();
	// Takes free goods, and buys the best that he has found of each chain, and what he looks for.
	void Shop(const std::set<int> &lookedFor);
	// Gets energy from the store: first its present, later a pack when he can spare the gold for it.
	void BuyEnergy();
	// Gives him diamonds as a present. SpendDiamonds buys magic wands with them when some land needs wands.
	void GetDiamonds(int count);
	void SpendDiamonds();
	// Returns `isEnough`. If it is false, the guest saves for the thing from now on.
	bool Pay(const std::string &what, bool isEnough) { return mSavings.Pay(what, isEnough, mNow / 3600); }
	std::string TellSavings() { return mSavings.Tell(); }

	// What the tasks of the day still count.
	const std::set<int> &TasksOfTheDay() const { return mTasksOfTheDay; }

	const GameData tables;

private:
	void TestBody() override {} // nothing is tested
	bool PassUntil(const std::function<bool()> &holds, double longest);
	void CloseWindows();
	void DoTasksOfTheDay();
	bool IsWorthIt(const QVGame::ShopItem &goods, bool isSimple, const std::set<int> &lookedFor);
	bool Collect(int element, const Award &price);

	const Habit &mHabit;
	double mNow = 0; // seconds since the first morning
	double mSpent = 0;
	int mUnread = 0;          // windows that he has not read yet
	bool mIsAtWindow = false; // whether he has opened a window himself
	bool mSavesWands = false; // whether he saves magic wands for something that he collects
	std::set<int> mTasksOfTheDay;
	Savings mSavings;
};

// Calls an operation of a component by its name, as a button does.
void Press(Component &part, std::string_view operation);

// The numbers of free cells and of all cells on open land.
struct Room {
	int free = 0, all = 0;
};
Room RoomOnBoard();
