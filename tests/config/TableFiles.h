#pragma once

#include "config/GameRes.h"
#include "core/AssetBundleMgr.h"
#include "engine/Bundle.h"
#include "engine/FieldText.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "records/qv_battle.h"
#include "records/qv_board.h"
#include "records/qv_hero.h"
#include "records/qv_progress.h"
#include "records/qv_shop.h"
#include "records/qv_text.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <map>

// A folder of shipped files whose tables a test writes itself.
class TableFiles : public testing::Test {
protected:
	void SetUp() override
	{
		std::filesystem::create_directories(folder / "Android");
		SetShippedFolder(folder);
		SetLogListener([this](LogLevel level, std::string_view text) {
			if (level != LogLevel::Info)
				log.emplace_back(text);
		});
	}
	void TearDown() override
	{
		World::End();
		Preferences::Close();
		SetLogListener(nullptr);
		SetShippedFolder("");
		std::filesystem::remove_all(folder);
	}

	// One more row of a table. The file has the table's name, but for those of languages.
	template <class Table>
	void Add(std::remove_cvref_t<decltype(*Table().mSzDataList[0])> row,
		const std::string &name = std::string(ClassName<Table>()))
	{
		Table table;
		table.mSzDataList.emplace_back(std::move(row));
		files[name] += Encode(table); // records written one after the other add up
	}

	// Opens the bundles and loads everything.
	void Load()
	{
		std::vector<NamedAsset> bundled, builtIn;
		for (const auto &[name, bytes] : files) {
			bundled.push_back({LowerCase(name), {AssetKind::Bytes, bytes}});
			builtIn.push_back({"CsvBin/" + name, {AssetKind::Bytes, bytes}});
		}
		const BundleManifest manifest{{{"bin", {}}, {"sound", {}}}};
		WriteBundle(folder / "Android" / "bin", bundled);
		WriteBundle(folder / "Android" / "sound", sounds);
		WriteBundle(folder / "Android" / "assetBundleManifest",
			{{"assetBundleManifest", {AssetKind::Bytes, manifest.ToText()}}});
		WriteBundle(folder / "Resources", builtIn);
		AssetBundleMgr::InitlizeAssetBundle({}, {});
		GameRes::Init();
	}

	const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "tables_of_a_test";
	std::map<std::string, std::string> files;
	std::vector<NamedAsset> sounds;
	std::vector<std::string> log;
};
