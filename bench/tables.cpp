// Loads all tables of the game at full size. Target: less than one frame, which has 33 ms.

#include "core/AssetBundleMgr.h"
#include "engine/Bundle.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Record.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "login/GameRes.h"
#include "records/qv_text.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {
constexpr int languages = 4;
constexpr int textsOfALanguage = 2880;
constexpr int elements = 3000;
constexpr int otherRows = 84; // of each of the other 64 tables: nearly 20,000 in all

// Rows in which every column holds something.
std::string FullTable(const RecordInfo &info, int rows)
{
	std::shared_ptr<void> table = info.make();
	AnyRecord record(info, table.get());
	for (int i = 0; i < rows; i++) {
		AnyRecord row = record.AddRow("mSzDataList");
		for (const FieldInfo &column : row.Info().fields) {
			if (column.type == FieldType::Text)
				row.SetText(column.name, "1#" + std::to_string(i) + "#500");
			else
				row.SetNumber(column.name, i + 1);
		}
	}
	return EncodeRecord(info, table.get());
}

std::string LanguageList()
{
	QVGame::Localization list;
	for (int i = 1; i <= languages; i++)
		list.mSzDataList.emplace_back(QVGame::LocalizationItem{.mID = i, .mLanguage = "language" + std::to_string(i)});
	return Encode(list);
}

// The files of all tables that anybody loads.
std::vector<NamedAsset> AllTables()
{
	std::vector<NamedAsset> files{{"localization", {AssetKind::Bytes, LanguageList()}}};
	auto add = [&](const std::string &name, const char *table, int rows) {
		files.push_back(
			{LowerCase(name), {AssetKind::Bytes, FullTable(*FindRecord("QVGame." + std::string(table)), rows)}});
	};
	for (int i = 1; i <= languages; i++)
		add("language" + std::to_string(i), "Language", textsOfALanguage);
	add("Element", "Element", elements);
	for (const char *name : {"Achievement", "Activity", "ActivityTime", "AttackDefensiveDescriptionTable",
			 "BuildingBuild", "BuildingLvUp", "CrystalLattice", "Cuplevel", "DayPointlevel", "DayTask", "DiamondToGold",
			 "ElementIcon", "ElementProduce", "Equip", "EquipLvUp", "Exp", "FenroMaket", "FightExp", "FightTeamCap",
			 "FunctionOpen", "GameColumn", "GameEntry", "Global", "GuideDialog", "GuideDialogSentence", "GuideSound",
			 "HeadPortrait", "HelpInfor", "Item", "Mail", "Map", "Model", "Model_Event", "NoticeBox", "ParkRewards",
			 "PetRewards", "PropLvUp", "PropUpgrade", "PropertyWord", "PvELevel", "PvERobot", "QualityLvUp",
			 "ReservedWords", "Role", "SeasonPointlevel", "Segment", "SevenDayAward", "Shop", "SignIn", "SkinEquip",
			 "SkinLvup", "Sound", "Store", "TalentLvup", "Tank", "TankShell", "TankSkin", "TankType", "TeamFlag",
			 "TeamGroup", "TeamSegment", "TimeToDiamond", "VitalityReward", "rule"})
		add(name, name, otherRows);
	return files;
}

void Tables(benchmark::State &state)
{
	const std::filesystem::path folder = std::filesystem::temp_directory_path() / "tables_of_a_benchmark";
	std::filesystem::create_directories(folder / "Android");
	SetShippedFolder(folder);
	const LogListener listener([](LogLevel level, std::string_view text) {
		if (level == LogLevel::Error)
			std::fprintf(stderr, "%.*s\n", int(text.size()), text.data());
	});
	WriteBundle(folder / "Android" / "bin", AllTables());
	const BundleManifest manifest{{{"bin", {}}}};
	WriteBundle(
		folder / "Android" / "assetBundleManifest", {{"assetBundleManifest", {AssetKind::Bytes, manifest.ToText()}}});

	for (auto _ : state) {
		state.PauseTiming();
		World::End();
		AssetBundleMgr::InitlizeAssetBundle({}, {});
		state.ResumeTiming();
		GameRes::Init();
	}
	World::End();
	std::filesystem::remove_all(folder);
}
BENCHMARK(Tables)->Unit(benchmark::kMillisecond);
}
