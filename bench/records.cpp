// Compares encoding and decoding with protobuf, the usual library for this format, on the same data. Together they
// should take at most 0.7 of protobuf's time. Protobuf's classes for all records take minutes to compile.

#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_message.h"
#include "records/gs_shared.h"
#include "records/qv_text.h"

#include "peer/gs_message.pb.h"
#include "peer/qv_text.pb.h"

#include <benchmark/benchmark.h>

#include <cstdlib>

namespace {
// What a player owns after some weeks.
GSProto::SCMessage AccountAssets()
{
	GSProto::SCMessage message{.iCmd = GSProto::CMD_QUERY_ASSETS};
	auto &assets = message.scQueryAssets.Make().assets.Make();
	assets.iGold = 123456;
	assets.iDiamond = 789;
	assets.iArenaMoney = 45678;
	for (int i = 0; i < 120; i++)
		assets.szItemList.emplace_back(
			GSProto::ItemInfo{.iItemID = 1000 + i, .iCount = i * 7, .iCreateTime = 1700000000});
	for (int i = 0; i < 60; i++)
		assets.szShopedItemList.emplace_back(
			GSProto::ShopItem{.iProductID = 200 + i, .bAlreadyBuy = true, .iAlreadyBuyCount = 2});
	for (int i = 0; i < 10; i++)
		assets.playerAction.Make().lstActivity.emplace_back(GSProto::stActivityItem{.iID = i, .iLeftTime = 86400 * i});
	return message;
}

// Six packed layers of 45 x 45 cells, and the timers of the blocks on them.
GSProto::SCMessage Board()
{
	GSProto::SCMessage message{.iCmd = GSProto::CMD_QUERY_PLAYER_DIY_MAP};
	auto &board = message.scQueryPlayerDIYMap.Make();
	board.iGameRule = GSProto::enFenroRule_Main;
	for (int layer = 0; layer < 6; layer++)
		board.lstPlayerMap.emplace_back(GSProto::stPlayerDIYMap{.strMap = std::string(1500, char('a' + layer))});
	auto &extra = board.lstPlayerMap[1]->mapAddtion.Make();
	for (int i = 0; i < 150; i++)
		extra.stProgressRecord.Make().lstProgress.emplace_back(GSProto::stProgress{.iType = i % 4,
			.iTileX = i % 45,
			.iTileY = i / 4,
			.iStartTimeMS = 1700000000000u + i,
			.iEndTimeMS = 1700000300000u + i,
			.fDuration = 300});
	for (int i = 0; i < 30; i++)
		extra.lstClickGetListInfo.emplace_back(
			GSProto::stClickGetListInfo{.x = i, .y = i, .OutputList = {601, 602, 603}, .Index = 1});
	board.byCompressedExternInfo = std::string(3000, 'x');
	return message;
}

// The texts of one language.
QVGame::Language Texts()
{
	QVGame::Language table;
	for (int i = 0; i < 5000; i++)
		table.mSzDataList.emplace_back(QVGame::LanguageItem{
			.mID = i + 1, .mValue = std::string("Three flowers make a bush, five make two.", i % 41)});
	return table;
}

template <class Theirs, class Record>
void Compare(const std::string &name, const Record &record)
{
	const std::string bytes = Encode(record);
	Theirs theirs;
	if (!theirs.ParseFromString(bytes))
		std::abort();
	benchmark::RegisterBenchmark((name + ", encode").c_str(), [record](benchmark::State &state) {
		for (auto _ : state)
			benchmark::DoNotOptimize(Encode(record));
	});
	benchmark::RegisterBenchmark((name + ", encode, standard library").c_str(), [theirs](benchmark::State &state) {
		for (auto _ : state)
			benchmark::DoNotOptimize(theirs.SerializeAsString());
	});
	benchmark::RegisterBenchmark((name + ", decode").c_str(), [bytes](benchmark::State &state) {
		for (auto _ : state)
			benchmark::DoNotOptimize(Decode<Record>(bytes));
	});
	benchmark::RegisterBenchmark((name + ", decode, standard library").c_str(), [bytes](benchmark::State &state) {
		for (auto _ : state) {
			Theirs message;
			benchmark::DoNotOptimize(message.ParseFromString(bytes));
		}
	});
}

const bool isRegistered = [] {
	Compare<peer::GSProto::SCMessage>("account assets", AccountAssets());
	Compare<peer::GSProto::SCMessage>("board", Board());
	Compare<peer::QVGame::Language>("table of 5,000 rows", Texts());
	return true;
}();
}
