#pragma once

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// The kinds of assets, by what their bytes are.
enum class AssetKind {
	Template, // text of one or more scene objects, see Template.h
	Bytes,    // tables, texts, behaviour trees
	Clip,     // a WAV or Ogg file
	Texture,  // a PNG, JPEG or WebP file
	Atlas,    // the list of the sprites in a texture, see SpriteAtlas
};

struct Asset {
	AssetKind kind;
	std::string bytes;
};

// Thrown when a bundle is missing or damaged, or cannot be written. The message says which one and why.
class BundleError : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};

// An archive of the game's data, made by the packer: one file, whose index is read at opening and whose assets are read
// one by one when they are needed. Asset names are case-sensitive. They are in lower case, except for the built-in
// resources, whose names are paths with their case kept ("CsvBin/en").
class Bundle {
public:
	// Opens a bundle and reads its index. Throws BundleError. The bundle is named after its file.
	static std::shared_ptr<Bundle> Open(const std::filesystem::path &file);
	// Returns a bundle that somebody still holds open, or null.
	static std::shared_ptr<Bundle> FindOpen(std::string_view name);

	const std::string &Name() const { return mName; }
	// Returns the names of all assets, or of those of one kind, in the order in which they were packed.
	std::vector<std::string> AssetNames(std::optional<AssetKind> kind = {}) const;
	bool Has(std::string_view asset) const { return mEntries.contains(asset); }
	// Reads an asset. Returns nothing when there is none of that name; throws BundleError when its bytes are damaged.
	std::optional<Asset> Load(std::string_view asset);

private:
	struct Entry {
		AssetKind kind;
		int order;
		std::uint64_t offset;
		std::uint64_t size;
		std::uint32_t checksum;
	};

	explicit Bundle(const std::filesystem::path &file);
	void ReadIndex(std::uint64_t fileSize);
	[[noreturn]] void Fail(const std::string &what) const;

	std::string mPath;
	std::string mName;
	std::ifstream mFile;
	std::map<std::string, Entry, std::less<>> mEntries;
};

struct NamedAsset {
	std::string name;
	Asset asset;
};
// Writes a bundle in place of the old file, which stays as it is until the new one is complete.
void WriteBundle(const std::filesystem::path &file, const std::vector<NamedAsset> &assets);

// The list of all bundles, each with every bundle that it needs, directly or not. It is the asset "assetBundleManifest"
// of the bundle of that name.
struct BundleManifest {
	struct Entry {
		std::string name;
		std::vector<std::string> dependencies;
	};
	std::vector<Entry> bundles;

	static BundleManifest FromText(std::string_view text);
	std::string ToText() const;
};

// Where each sprite lies in a texture: a rectangle in pixels from the top left corner, and the widths of the borders
// that keep their size when the sprite is stretched. Names keep their case.
struct SpriteAtlas {
	struct Sprite {
		std::string name;
		int x = 0, y = 0, width = 0, height = 0;
		int left = 0, right = 0, top = 0, bottom = 0;
	};
	std::string texture; // an asset of the same bundle
	int scale = 1;       // pixels for one unit of the screens, so that sprites stay sharp on large windows
	std::vector<Sprite> sprites;

	static SpriteAtlas FromText(std::string_view text);
	std::string ToText() const;
};
