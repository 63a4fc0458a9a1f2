#pragma once

#include "core/AssetBundleMgr.h"
#include "engine/FieldText.h"
#include "engine/Text.h"
#include "login/GameRes.h"
#include "records/qv_battle.h"
#include "records/qv_board.h"
#include "records/qv_hero.h"
#include "records/qv_progress.h"
#include "records/qv_shop.h"
#include "records/qv_text.h"
#include "support/ShippedFiles.h"

#include <map>

// A game whose tables a test writes itself.
class TableFiles : public ShippedFiles {
protected:
	// Adds a row to a table. The table's file has the same name, except for languages.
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
		Write("bin", bundled);
		Write("sound", sounds);
		WriteManifest({{"bin", {}}, {"sound", {}}});
		WriteResources(builtIn);
		AssetBundleMgr::InitlizeAssetBundle({}, {});
		GameRes::Init();
	}

	std::map<std::string, std::string> files;
	std::vector<NamedAsset> sounds;
};
