#pragma once

#include <cstdint>
#include <span>

namespace GSProto {
struct AccountAssets;
}

// The counters of the board, such as gold and energy. The server, the events and the currency bars use these numbers.
enum ePropId : int {
	eP_None = -1,
	eP_Gold = 1,
	eP_Diamond = 2,
	eP_Energy = 9,
	eP_MagicStick = 10,
	eP_Exp = 12,
	eP_Worker = 13, // busy workers: not kept as a counter, only named in tables and events
	eP_BuildActivityExp = 14,
	eP_ChestActivityExp = 15,
	eP_InstanceExp = 16,
	eP_InstanceTask = 17,
	eP_FenrodCount = 18,
	eP_MagicStickCount = 19,
	eP_OrderMadeCount = 20,
	eP_MissionCompletedCount = 21,
	eP_TotalTimeInApp = 22, // seconds
	eP_DDNAEventSequenceId = 23,
	eP_ActivityInstanceExp = 24,
	eP_ActivityInstanceEnergy = 25,
	eP_GoldLifeEarned = 26,
	eP_DiamondLifeEarned = 27,
	eP_Conch = 28,
	eP_Clover = 29,
	eP_Flower = 30,
	eP_Num // one more than the last
};

// The rows of the table "Item" that stand for counters, with their names and pictures.
struct CounterItem {
	enum : int {
		Gold = 1007,
		Diamonds = 1008,
		Exp = 1028,
		AwardedMagicSticks = 1042,
		Energy = 1049,
		Workers = 1050,
		MagicSticks = 1051,
		InstanceTask = 1052,
		InstanceExp = 1053,
		ActivityEnergy = 1054,
		Conch = 1056,
		Clover = 1057,
		Flower = 1058,
	};
};

// Describes a counter for the game and its server: who keeps it, what shows it, what gives it, and whether something
// can be paid with it. To add one, give it a number above and a row in Currencies.cpp.
struct Currency {
	enum Trait {
		IsUploaded = 1 << 0,   // the game sends it to the server
		StartsUpload = 1 << 1, // a change starts an upload; the others are only sent along with one
		IsOfSession = 1 << 2,  // the server sends it again at each login
		IsServers = 1 << 3,    // only the server's answers change it

		ByAward = 1 << 4,  // lists of awards give it, by its own number or by its item
		ByTap = 1 << 5,    // elements give it when they are tapped
		ByBubble = 1 << 6, // bubbles of the activities give it when they are tapped
		ByMeal = 1 << 7,   // food gives it when it is eaten
	};

	ePropId counter;
	std::int32_t GSProto::AccountAssets::*account; // the server's field for it
	int traits;
	int item = 0;         // the item that stands for it; 0 for none
	int itemOfAward = 0;  // the item by which lists of awards show it; 0 for `item`
	int otherAward = 0;   // a second number by which lists of awards give it
	int missingText = 0;  // the text that says that there is too little of it; 0 if nothing can be paid with it
	int moreText = 0;     // the text that says where to get more
	int spendingTask = 0; // the kind of tasks of the day that count what is spent
	int sound = 0;        // the sound when some of it lands in its counter

	bool Has(Trait trait) const { return traits & trait; }

	// Returns all currencies, in the order in which an upload lists them.
	static std::span<const Currency> All();
	// Return the currency of a counter, or of the item that stands for it; null when there is none.
	static const Currency *Of(int counter);
	static const Currency *OfItem(int item);
};
