#include "garden/PlayerMap.h"
#include "board/GameElements.h"
#include "core/ServerClock.h"
#include "engine/FormatError.h"
#include "engine/Gzip.h"
#include "garden/SaveSchedule.h"
#include "garden/SmallBook.h"
#include "support/BoardScene.h"

#include <algorithm>
#include <limits>

using namespace GSProto;

namespace {
constexpr int Size = mapKinds[eMM_MainGame].size;

std::string Filled(int size, int number)
{
	return PackLayer({size, size, std::vector<int>(size * size, number)});
}

CMD_QUERY_PLAYER_DIY_MAP_SC EmptyMap()
{
	CMD_QUERY_PLAYER_DIY_MAP_SC answer;
	for (int layer = 0; layer < 6; layer++)
		answer.lstPlayerMap.emplace_back(stPlayerDIYMap{.strMap = Filled(Size, 0)});
	return answer;
}
}

// An incomplete map would show another garden, which could then be saved over the player's own.
TEST_F(BoardScene, AMapThatLacksSomethingIsRefused)
{
	LayerGrid ground{Size, Size, std::vector<int>(Size * Size)}, areas = ground, small = ground;
	areas.At(3, 3) = 101;
	small.cells.resize(--small.width * Size);
	using Answer = CMD_QUERY_PLAYER_DIY_MAP_SC;
	const struct {
		const char *what;
		void (*change)(Answer &answer, const std::string &small);
		bool isTaken;
	} cases[] = {
		{"whole", [](Answer &, const std::string &) {}, true},
		{"an older map without healing and fog",
			[](Answer &answer, const std::string &) { answer.lstPlayerMap.resize(3); }, true},
		{"a first visit, with nothing opened, found or healed yet",
			[](Answer &answer, const std::string &) {
				answer.lstPlayerMap[4]->strMap = answer.lstPlayerMap[5]->strMap = answer.byCompressedExternInfo = "";
			},
			true},
		{"no extra state, though nothing was healed yet, but something was moved",
			[](Answer &answer, const std::string &) {
				answer.lstPlayerMap[4]->strMap = answer.lstPlayerMap[5]->strMap = answer.byCompressedExternInfo = "";
				answer.lstPlayerMap[1]->strMap = Filled(Size, 601);
			},
			false},
		{"no elements", [](Answer &answer, const std::string &) { answer.lstPlayerMap[1]->strMap = ""; }, false},
		{"no extra state", [](Answer &answer, const std::string &) { answer.byCompressedExternInfo = ""; }, false},
		{"too small", [](Answer &answer, const std::string &small) { answer.lstPlayerMap[4]->strMap = small; }, false},
		{"too large", [](Answer &answer, const std::string &) { answer.lstPlayerMap[1]->strMap = Filled(Size + 1, 0); },
			false},
		{"an element below nothing",
			[](Answer &answer, const std::string &) { answer.lstPlayerMap[1]->strMap = Filled(Size, -601); }, false},
		{"only elements that nobody knows",
			[](Answer &answer, const std::string &) { answer.lstPlayerMap[1]->strMap = Filled(Size, 99'999); }, false},
		{"healing beyond all needs",
			[](Answer &answer, const std::string &) { answer.lstPlayerMap[4]->strMap = Filled(Size, 2'000'000'000); },
			false},
	};
	for (const auto &test : cases) {
		SCOPED_TRACE(test.what);
		Answer answer{
			.byCompressedExternInfo = Encode(stExternInfo{.lstUnlockFlag = {101}}), .strMapElement = PackLayer(ground)};
		for (const LayerGrid &layer : {ground, ground, areas, ground, ground, ground})
			answer.lstPlayerMap.emplace_back(stPlayerDIYMap{.strMap = PackLayer(layer)});
		test.change(answer, PackLayer(small));
		auto make = [&] { PlayerMap(eMM_MainGame, -1, answer, GameElements::GetInstance()); };
		if (test.isTaken)
			EXPECT_NO_THROW(make());
		else
			EXPECT_THROW(make(), FormatError);
	}
}

// More clocks than an answer of the server can hold.
TEST_F(BoardScene, AMapFullOfClocksCanBeSavedAndOpensAgain)
{
	CMD_QUERY_PLAYER_DIY_MAP_SC answer = EmptyMap();
	PlayerMap map(eMM_MainGame, -1, answer, GameElements::GetInstance());
	constexpr int OldRows = 5;
	ServerClock::m_ServerTimeMS = 1'000'000;
	for (Cell cell; cell.y < Size; cell.y++) {
		if (cell.y == OldRows)
			ServerClock::m_ServerTimeMS = 2'000'000;
		for (cell.x = 0; cell.x < Size; cell.x++) {
			ASSERT_TRUE(map.board.Place(601 + (cell.x + cell.y) % 3, cell));
			map.timers.CreateProgress(1000 + cell.x, cell.x, cell.y, Progress::TimedDisappear);
		}
	}
	const CSMessage save = map.SaveOf(SaveMapFlags::TileLayer1);
	EXPECT_LE(Encode(save).size(), 20'100u);
	PutSave(save, answer);
	PlayerMap again(eMM_MainGame, -1, answer, GameElements::GetInstance());
	EXPECT_EQ(again.board.Count(), Size * Size);
	const auto clocks = again.timers.GetProgressList().lstProgress;
	EXPECT_GT(clocks.size(), 300u);
	EXPECT_EQ(std::ranges::count_if(clocks, [](const auto &clock) { return clock->iTileY < OldRows; }), OldRows * Size)
		<< "those that have run for long";
}

// Otherwise a restart would fill the box again, and a damaged number would bring out elements that were never in it.
TEST_F(BoardScene, ABoxThatIsHalfEmptyStaysSo)
{
	const Cell place{3, 3};
	for (int given : {1, -1}) {
		CMD_QUERY_PLAYER_DIY_MAP_SC answer = EmptyMap();
		PlayerMap map(eMM_MainGame, -1, answer, GameElements::GetInstance());
		map.SetOutputs(map.board.Place(645, place), {{681, 682}, given});
		PutSave(map.SaveOf(SaveMapFlags::TileLayer1), answer);
		const PlayerMap again(eMM_MainGame, -1, answer, GameElements::GetInstance());
		EXPECT_EQ(again.OutputsOf(again.board.At(place)).index, std::max(0, given));
	}
}

TEST_F(BoardScene, WhatNeverWasAPlaceOrATimeBeginsAnew)
{
	constexpr float Nowhere = std::numeric_limits<float>::infinity();
	constexpr std::uint64_t Never = 1ull << 63;
	CMD_QUERY_PLAYER_DIY_MAP_SC answer = EmptyMap();
	stExternInfo lists;
	lists.lstBubble.emplace_back(stBubble{.fPosX = Nowhere, .iBlockIDs = {601}});
	answer.byCompressedExternInfo = Encode(lists);
	answer.lstPlayerMap[1]->mapAddtion.Make().stProgressRecord.Make().lstProgress.emplace_back(
		stProgress{.iType = Progress::EnergyRecovery, .iStartTimeMS = Never, .iEndTimeMS = Never, .fDuration = 180});
	PlayerMap map(eMM_MainGame, -1, answer, GameElements::GetInstance());
	EXPECT_EQ(map.bubbles.at(0)->fPosX, Size / 2) << "where it can be found";
	EXPECT_FLOAT_EQ(map.timers.CreateProgress(180, 0, 0, Progress::EnergyRecovery)->LeftTime(), 180);
}

TEST(ProgressManagerTest, AClockThatWasSetBackMakesNobodyWaitLonger)
{
	constexpr std::int64_t Hour = 3'600'000;
	const SmallBook book({});
	const Board board(1, 1, book);
	ProgressManager saved(board), loaded(board);
	ServerClock::m_ServerTimeMS = 20 * Hour;
	saved.CreateProgress(180, 0, 0, Progress::EnergyRecovery);
	ServerClock::m_ServerTimeMS = 12 * Hour;
	loaded.Load(saved.GetProgressList().lstProgress);
	EXPECT_FLOAT_EQ(loaded.CreateProgress(180, 0, 0, Progress::EnergyRecovery)->LeftTime(), 180);
}
