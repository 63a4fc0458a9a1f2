#pragma once

#include "Guest.h"
#include "Wishes.h"
#include "garden/rules/Board.h"

#include <map>
#include <random>
#include <set>
#include <string>
#include <utility>
#include <vector>

// What the guest does on a board: one move after the other, as a sensible person would choose them. New features of the
// game are to be added here.
class Moves {
public:
	Moves(Guest &guest, const Habit &habit, unsigned seed);

	// Called when he comes to a board: he tries again what did not work before.
	void Begin() { mStubborn.clear(); }
	// Makes the next move, and more of the same at once. False when there is nothing to do.
	bool Make();
	// What he lacked for a move when he last looked, such as "energy".
	const std::set<std::string> &Waits() const { return mWaits; }
	const Wishes &GetWishes() const { return mWishes; }

private:
	// What lies open on the board, by element.
	using Things = std::map<int, std::vector<PieceId>>;
	static Things OpenThings();
	bool Choose();

	bool TakeWhatFloats();
	bool OpenLand();
	bool MakeRoom(const Things &open);

	bool Combine(int element, std::vector<PieceId> pieces, int count);
	bool Gather(const std::vector<PieceId> &pieces);
	bool CombineWanted(const Things &open);
	enum Choice { Anything, OnlyNew };
	bool CombineBest(const Things &open, int count, Choice choice = Anything);
	bool CombineWithCrystal(const Things &open);
	void CombineMore();

	bool IsNeeded(int element) const;
	bool Use(int element, PieceId piece, bool isNeeded);
	void UseMore(int element, const std::vector<PieceId> &pieces);
	bool LetWork(int element, PieceId piece);
	bool Harvest(int element, PieceId piece);
	bool Serve(int shop);
	bool Feed(const Things &open);
	void Tap(PieceId piece, double seconds);
	bool WaitFor(const std::string &what);

	Guest &mGuest;
	const Habit &mHabit;
	Wishes mWishes;
	std::mt19937 mChance;

	Room mRoom;
	int mCombined = 0;                     // the element that this move has combined; 0 for none
	std::set<int> mStubborn;               // elements that could not be combined when he last tried
	std::set<std::pair<int, int>> mLacked; // what lands and customers ask for and he lacks: kind of award and number
	std::set<std::string> mWaits;
};
