#pragma once

#include "engine/Bundle.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace packer {

// What the packer hands out: the bundles with their manifest, and beside them the archives that the game reads without
// them. Names in bundles are in lower case, and each stands only once in all of them, since one cache serves all.
class Output {
public:
	// Bundles in the order of the manifest, each with those that must be open for its assets to be whole.
	void AddBundle(const std::string &name, std::vector<std::string> dependencies = {});
	// `place` is named in the error when the asset's name is taken already.
	void Add(const std::string &bundle, const std::string &name, AssetKind kind, std::string bytes,
		const std::string &place);
	// An archive of its own. Names keep their case.
	void AddToArchive(const std::string &archive, const std::string &name, AssetKind kind, std::string bytes,
		const std::string &place);

	// Looks in all archives; null when there is no such asset.
	const Asset *Find(const std::string &name) const;

	// Writes the archives that have changed, and removes what is no longer among them.
	void Write(const std::filesystem::path &folder) const;

private:
	BundleManifest mManifest;
	std::map<std::string, std::vector<NamedAsset>> mBundles;
	std::map<std::string, std::vector<NamedAsset>> mArchives;
	std::map<std::string, std::string> mPlaces; // by name, where an asset comes from
};

}
