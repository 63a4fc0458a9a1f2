#pragma once

#include "engine/Bundle.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

namespace packer {

// The files that the packer makes: the bundles with their manifest, and the archives that the game and its server read
// before or without any bundle. Asset names in bundles are in lower case, and no two bundles have the same one, since
// one cache serves all.
class Output {
public:
	// Adds a bundle to the manifest, with the bundles that must be open for its assets to be whole.
	void AddBundle(const std::string &name, std::vector<std::string> dependencies = {});
	// Adds an asset to a bundle. Throws a SourceError, which names the `place` in the sources, when the name is taken
	// already.
	void Add(const std::string &bundle, const std::string &name, AssetKind kind, std::string bytes,
		const std::string &place);
	// Adds an asset to an archive beside the bundles. Names keep their case.
	void AddToArchive(const std::string &archive, const std::string &name, AssetKind kind, std::string bytes,
		const std::string &place);

	// Looks in all bundles and archives; null when there is no such asset.
	const Asset *Find(const std::string &name) const;

	// Writes the bundles and archives that have changed, and removes bundles that are no longer made.
	void Write(const std::filesystem::path &folder) const;

private:
	BundleManifest mManifest;
	std::map<std::string, std::vector<NamedAsset>> mBundles;
	std::map<std::string, std::vector<NamedAsset>> mArchives;
	std::map<std::string, std::string> mPlaces; // by name, where an asset comes from
};

}
