#pragma once

#include "engine/Bundle.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/World.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <unistd.h>

// A game whose shipped files are what the test writes, and whose warnings and errors can be read.
class ShippedFiles : public testing::Test {
protected:
	void SetUp() override
	{
		std::filesystem::create_directories(folder / "Android");
		SetShippedFolder(folder);
	}
	void TearDown() override
	{
		World::End();
		Preferences::Close();
		SetShippedFolder("");
		std::filesystem::remove_all(folder);
	}

	void Write(const std::string &bundle, const std::vector<NamedAsset> &assets)
	{
		WriteBundle(folder / "Android" / bundle, assets);
	}
	// Writes the list of all bundles, each with the bundles that it needs.
	void WriteManifest(std::vector<BundleManifest::Entry> bundles)
	{
		const std::string text = BundleManifest{std::move(bundles)}.ToText();
		Write("assetBundleManifest", {{"assetBundleManifest", {AssetKind::Bytes, text}}});
	}
	void WriteResources(const std::vector<NamedAsset> &assets) { WriteBundle(folder / "Resources", assets); }

	const std::filesystem::path folder =
		std::filesystem::path(testing::TempDir()) / ("shipped_files_" + std::to_string(getpid()));
	std::vector<std::string> log;
	const LogListener listener{[this](LogLevel level, std::string_view text) {
		if (level != LogLevel::Info)
			log.emplace_back(text);
	}};
};
