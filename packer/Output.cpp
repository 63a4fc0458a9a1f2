#include "packer/Output.h"

#include "engine/Text.h"
#include "packer/Source.h"

#include <algorithm>

namespace packer {

namespace {
constexpr const char *bundleFolder = "Android";
constexpr const char *manifestName = "assetBundleManifest";

void WriteIfChanged(const std::filesystem::path &file, const std::vector<NamedAsset> &assets)
{
	std::filesystem::path fresh = file;
	fresh += ".made";
	WriteBundle(fresh, assets);
	if (std::filesystem::exists(file) && ReadFile(file) == ReadFile(fresh))
		std::filesystem::remove(fresh);
	else
		std::filesystem::rename(fresh, file);
}
}

void Output::AddBundle(const std::string &name, std::vector<std::string> dependencies)
{
	mManifest.bundles.push_back({name, std::move(dependencies)});
	mBundles[name];
}

void Output::Add(
	const std::string &bundle, const std::string &name, AssetKind kind, std::string bytes, const std::string &place)
{
	std::string plain = LowerCase(name);
	auto [other, isNew] = mPlaces.emplace(plain, place);
	if (!isNew)
		throw SourceError(place, "the name \"" + plain + "\" is taken already, by " + other->second);
	mBundles.at(bundle).push_back({plain, {kind, std::move(bytes)}});
}

void Output::AddToArchive(
	const std::string &archive, const std::string &name, AssetKind kind, std::string bytes, const std::string &place)
{
	auto [other, isNew] = mPlaces.emplace(archive + ":" + name, place);
	if (!isNew)
		throw SourceError(place, "the name \"" + name + "\" is taken already, by " + other->second);
	mArchives[archive].push_back({name, {kind, std::move(bytes)}});
}

const Asset *Output::Find(const std::string &name) const
{
	for (const auto *archives : {&mArchives, &mBundles})
		for (const auto &[archive, assets] : *archives)
			for (const NamedAsset &entry : assets)
				if (entry.name == name || entry.name == LowerCase(name))
					return &entry.asset;
	return nullptr;
}

void Output::Write(const std::filesystem::path &folder) const
{
	std::filesystem::create_directories(folder / bundleFolder);
	for (const auto &[name, assets] : mBundles)
		WriteIfChanged(folder / bundleFolder / name, assets);
	for (const auto &[name, assets] : mArchives)
		WriteIfChanged(folder / name, assets);
	WriteIfChanged(folder / bundleFolder / manifestName, {{manifestName, {AssetKind::Bytes, mManifest.ToText()}}});

	std::vector<std::filesystem::path> old;
	for (const auto &entry : std::filesystem::directory_iterator(folder / bundleFolder))
		if (std::string name = entry.path().filename(); name != manifestName && !mBundles.contains(name))
			old.push_back(entry.path());
	for (const auto &file : old)
		std::filesystem::remove(file);
}

}
