// Plays weeks of the real game as a sensible person would, in minutes, and prints what came on which day:
//
//     weeks casual 28 1
//
// Run it after a change to levels, lands, tasks, prices or gains: on an empty day, players leave. Seeds differ by a day
// or two, so look at some before you believe a difference. The simulated player plays no tutorial, spends no diamonds
// and no money, watches no videos, and leaves alone what the passes of the activities and the island's shop offer. A
// fourth argument is the number of diamonds that he gets each day, and spends on magic wands for new land.

#include "Diary.h"
#include "Guest.h"
#include "Moves.h"
#include "board/TileMapEditorManager.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "garden/FoundElements.h"
#include "garden/PlayerMap.h"
#include "model/ActivityManager.h"
#include "model/OpenFunctions.h"
#include "model/PlayInfoData.h"
#include "screens/home/FenroMainTask.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iostream>

namespace {
constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

const Habit habits[] = {
	{"casual", {8, 13, 20}, 10, 5},          // the first one to try
	{"slow", {8, 13, 20}, 10, 12},           // thinks long
	{"keen", {8, 13, 18, 21}, 30, 3},        // shows what runs out
	{"wanderer", {8, 13, 20}, 10, 5, false}, // shows dead ends
};

// A temporary folder for the game's user data, so that your own garden stays as it is.
class FolderForNow {
public:
	FolderForNow()
	{
		std::string name = (std::filesystem::temp_directory_path() / "weeks-XXXXXX").string();
		if (!mkdtemp(name.data()))
			throw std::runtime_error("cannot make a folder like " + name);
		SetSavedFolder(mName = name);
	}
	~FolderForNow()
	{
		std::error_code error;
		std::filesystem::remove_all(mName, error);
	}

private:
	std::string mName;
};

class Weeks {
public:
	Weeks(const Habit &habit, unsigned seed, int diamonds)
		: mHabit(habit), mDiamonds(diamonds), mGuest(habit), mMoves(mGuest, habit, seed)
	{
	}

	void Play(int days)
	{
		for (int day = 0; day < days; day++) {
			mEvening = {};
			for (int hour : mHabit.hours) {
				mGuest.Open(day * Day + (hour - mHabit.hours[0]) * Hour);
				if (hour == mHabit.hours[0] && mDiamonds > 0)
					mGuest.GetDiamonds(mDiamonds);
				Sit();
				mGuest.Close();
			}
			mEvening.savings = mGuest.TellSavings();
			mDiary.EndDay(mEvening);
		}
		mDiary.End();
	}

private:
	// Plays one session: at home first, then on the islands and at the festival, if there is one.
	void Sit()
	{
		constexpr int LevelOfFestivals = 6;
		const double limit = mHabit.minutes * Minute;
		const int festival = ActivityManager::GetCurrentMapActivityID();
		const bool hasFestival = festival >= eAT_Map && PlayInfoData::iCurrentLevel() >= LevelOfFestivals;
		const bool sails = HasShip();
		RunErrands();
		PlayHere(limit * (hasFestival && sails ? 0.5 : hasFestival || sails ? 0.7 : 1));
		mGuest.TakePresents();
		const auto [free, all] = RoomOnBoard();
		mEvening.freeCells = free;
		mEvening.cells = all;
		mEvening.waits = mMoves.Waits();
		if (sails)
			Visit(eMM_Instancing1, -1, hasFestival ? limit * 0.75 : limit);
		if (hasFestival)
			Visit(eMM_ActivityMap, festival, limit);
		mEvening.gold = BoardCounters::GetInstance().Get(eP_Gold);
		mEvening.wands = BoardCounters::GetInstance().Get(eP_MagicStick);
		mEvening.diamonds = BoardCounters::GetInstance().Get(eP_Diamond);
	}

	static bool HasShip()
	{
		constexpr int Ships[] = {1116, 1117};
		const Board &board = *TileMapEditorManager::instance->GetBoard();
		return std::ranges::any_of(board.Pieces(), [&](PieceId piece) {
			return board.IsOpen(piece) && std::ranges::count(Ships, board.Find(piece)->element / elementId::Step);
		});
	}

	void Visit(eMapMode map, int activity, double limit)
	{
		if (mGuest.Spent() >= limit)
			return;
		mGuest.GoTo(map, activity);
		PlayHere(limit);
		mGuest.GoTo(eMM_MainGame);
	}

	void RunErrands()
	{
		mGuest.TakePresents();
		mGuest.Shop(mMoves.GetWishes().parts);
		if (mDiamonds > 0)
			mGuest.SpendDiamonds();
	}

	void PlayHere(double limit)
	{
		constexpr int Patience = 4;
		mMoves.Begin();
		double nextErrands = 0; // every few minutes, when there is nothing to do
		for (int vainLooks = 0; mGuest.Spent() < limit && vainLooks <= Patience;) {
			Look();
			if (OpenMap::IsMainGame() && mMoves.Waits().contains("energy"))
				mGuest.BuyEnergy();
			if (mMoves.Make()) {
				mEvening.moves++;
				mGuest.Think();
				vainLooks = 0;
			} else if (OpenMap::IsMainGame() && mGuest.Spent() >= nextErrands) {
				RunErrands();
				nextErrands = mGuest.Spent() + 4 * Minute;
			} else {
				mGuest.Pass(5);
				vainLooks++;
			}
		}
		Look();
	}

	void Look()
	{
		for (int area : TileMapEditorManager::instance->GetMap()->openAreas)
			mDiary.Note(OpenMap::IsMainGame() ? Diary::Land : Diary::LandElsewhere, area);
		for (const auto &row : mGuest.tables.elements.mSzDataList)
			if (FoundElements::GetInstance().IsFound(row->mBlockID))
				mDiary.Note(Diary::Find, row->mBlockID);
		if (!OpenMap::IsMainGame())
			return;
		const int playerLevel = PlayInfoData::iCurrentLevel();
		for (int level = 1; level <= playerLevel; level++)
			mDiary.Note(Diary::Level, level);
		if (const Ref<FenroMainTask> strip = FenroMainTask::GetInstanceWithoutCreate())
			for (const auto &row : mGuest.tables.mainTasks.mSzDataList)
				if (const int task = row->mAchievementID; strip->GetTaskProgress(task) >= 0)
					mDiary.NoteTask(task, strip->isCompleteTask(task));
		mEvening.leastEnergy = std::min(mEvening.leastEnergy, BoardCounters::GetInstance().Get(eP_Energy));
		// Opens the features that the tutorials would have opened.
		for (const auto &[feature, level] :
			{std::pair{GuideFunctionOpen_Order, 2}, {GuideFunctionOpen_Energy, 4}, {GuideFunctionOpen_MagicCrystal, 5},
				{GuideFunctionOpen_Market, 5}, {GuideFunctionOpen_GuideBuyWorker, 6}})
			if (playerLevel >= level && !OpenFunctions::isFunctionOpen(feature))
				OpenFunctions::FinishFunctionOpen(feature);
	}

	const Habit &mHabit;
	const int mDiamonds; // the player's present of each morning
	const FolderForNow mFolder;
	Guest mGuest;
	Moves mMoves;
	Diary mDiary{mGuest.tables};
	Diary::Evening mEvening;
};
}

int main(int count, char **arguments)
{
	const auto habit = std::ranges::find(habits, count > 1 ? arguments[1] : "", &Habit::name);
	const int days = count > 2 ? TryReadInt(arguments[2]).value_or(0) : 28;
	const int seed = count > 3 ? TryReadInt(arguments[3]).value_or(0) : 1;
	const int diamonds = count > 4 ? TryReadInt(arguments[4]).value_or(-1) : 0;
	if (habit == std::end(habits) || days < 1 || seed < 1 || diamonds < 0) {
		std::cerr << "weeks casual|slow|keen|wanderer [DAYS [SEED [DIAMONDS]]]\n";
		return 2;
	}
	const LogListener listener([](LogLevel level, std::string_view text) {
		if (level == LogLevel::Error)
			std::cerr << text << std::endl;
	});
	SeedRandom(seed);
	try {
		Weeks(*habit, seed, diamonds).Play(days);
	} catch (const std::exception &problem) {
		std::cerr << "It ends here: " << problem.what() << "\n";
		return 1;
	}
}
