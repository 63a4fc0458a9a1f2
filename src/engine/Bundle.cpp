#include "engine/Bundle.h"

#include "engine/Gzip.h"

#include <algorithm>
#include <array>
#include <sstream>

namespace {
// The file begins with its index as text, so that `head` shows what is inside:
//
//     fenro bundle 1
//     texture 0 5120 3735928559 lock_shop      kind, offset, size, checksum, name
//
// An empty line ends the index; offsets count from there.
constexpr std::string_view firstLine = "fenro bundle 1";
constexpr std::array<std::string_view, 5> kindNames = {"template", "bytes", "clip", "texture", "atlas"};

std::map<std::string, std::weak_ptr<Bundle>, std::less<>> &OpenBundles()
{
	static std::map<std::string, std::weak_ptr<Bundle>, std::less<>> bundles;
	return bundles;
}

// Reads the rest of a line, so that names may contain spaces.
std::string RestOf(std::istringstream &line)
{
	std::string rest;
	std::getline(line >> std::ws, rest);
	return rest;
}
}

std::shared_ptr<Bundle> Bundle::Open(const std::filesystem::path &file)
{
	std::shared_ptr<Bundle> bundle(new Bundle(file));
	OpenBundles()[bundle->mName] = bundle;
	return bundle;
}

std::shared_ptr<Bundle> Bundle::FindOpen(std::string_view name)
{
	auto place = OpenBundles().find(name);
	return place == OpenBundles().end() ? nullptr : place->second.lock();
}

Bundle::Bundle(const std::filesystem::path &file)
	: mPath(file.string()), mName(file.filename().string()), mFile(file, std::ios::binary)
{
	std::error_code error;
	std::uint64_t size = std::filesystem::file_size(file, error);
	if (!mFile || error)
		Fail("cannot be opened");
	ReadIndex(size);
}

void Bundle::ReadIndex(std::uint64_t fileSize)
{
	std::string text;
	if (!std::getline(mFile, text) || text != firstLine)
		Fail("is no bundle of this version");
	while (std::getline(mFile, text) && !text.empty()) {
		std::istringstream line(text);
		std::string kind;
		Entry entry{};
		line >> kind >> entry.offset >> entry.size >> entry.checksum;
		auto place = std::find(kindNames.begin(), kindNames.end(), kind);
		if (!line || place == kindNames.end())
			Fail("has a damaged index");
		entry.kind = AssetKind(place - kindNames.begin());
		entry.order = mEntries.size();
		mEntries.emplace(RestOf(line), entry);
	}
	if (!mFile)
		Fail("is cut off in its index");
	const std::uint64_t start = mFile.tellg();
	for (auto &[name, entry] : mEntries) {
		if (entry.offset > fileSize - start || entry.size > fileSize - start - entry.offset)
			Fail("is cut off before the end of " + name);
		entry.offset += start;
	}
}

std::vector<std::string> Bundle::AssetNames(std::optional<AssetKind> kind) const
{
	std::vector<std::pair<int, std::string>> found;
	for (const auto &[name, entry] : mEntries)
		if (!kind || entry.kind == *kind)
			found.emplace_back(entry.order, name);
	std::sort(found.begin(), found.end());
	std::vector<std::string> names;
	for (auto &[order, name] : found)
		names.push_back(std::move(name));
	return names;
}

std::optional<Asset> Bundle::Load(std::string_view asset)
{
	auto place = mEntries.find(asset);
	if (place == mEntries.end())
		return {};
	const Entry &entry = place->second;
	Asset loaded{entry.kind, std::string(entry.size, '\0')};
	mFile.clear();
	mFile.seekg(entry.offset);
	mFile.read(loaded.bytes.data(), entry.size);
	if (!mFile || Checksum(loaded.bytes) != entry.checksum)
		Fail("is damaged at " + std::string(asset));
	return loaded;
}

void Bundle::Fail(const std::string &what) const
{
	throw BundleError(mPath + " " + what + "; ./run makes the game's data anew");
}

void WriteBundle(const std::filesystem::path &file, const std::vector<NamedAsset> &assets)
{
	std::filesystem::path fresh = file;
	fresh += ".new";
	std::ofstream out(fresh, std::ios::binary);
	out << firstLine << '\n';
	std::uint64_t offset = 0;
	for (const auto &[name, asset] : assets) {
		out << kindNames.at(int(asset.kind)) << ' ' << offset << ' ' << asset.bytes.size() << ' '
			<< Checksum(asset.bytes) << ' ' << name << '\n';
		offset += asset.bytes.size();
	}
	out << '\n';
	for (const NamedAsset &entry : assets)
		out.write(entry.asset.bytes.data(), entry.asset.bytes.size());
	out.close();
	if (!out)
		throw BundleError(fresh.string() + " cannot be written; is the disk full?");
	std::filesystem::rename(fresh, file);
}

BundleManifest BundleManifest::FromText(std::string_view text)
{
	BundleManifest manifest;
	std::istringstream lines{std::string(text)};
	for (std::string line; std::getline(lines, line);) {
		std::istringstream words(line);
		Entry entry;
		words >> entry.name;
		for (std::string dependency; words >> dependency;)
			entry.dependencies.push_back(dependency);
		if (!entry.name.empty())
			manifest.bundles.push_back(std::move(entry));
	}
	return manifest;
}

std::string BundleManifest::ToText() const
{
	std::string text;
	for (const Entry &bundle : bundles) {
		text += bundle.name;
		for (const std::string &dependency : bundle.dependencies)
			text += " " + dependency;
		text += "\n";
	}
	return text;
}

SpriteAtlas SpriteAtlas::FromText(std::string_view text)
{
	SpriteAtlas atlas;
	std::istringstream lines{std::string(text)};
	lines >> atlas.texture >> atlas.scale >> std::ws;
	for (std::string line; std::getline(lines, line);) {
		std::istringstream words(line);
		Sprite sprite;
		words >> sprite.x >> sprite.y >> sprite.width >> sprite.height;
		words >> sprite.left >> sprite.right >> sprite.top >> sprite.bottom;
		if (!words)
			throw BundleError("the sprites of " + atlas.texture + " have a damaged line: " + line);
		sprite.name = RestOf(words);
		atlas.sprites.push_back(std::move(sprite));
	}
	return atlas;
}

std::string SpriteAtlas::ToText() const
{
	std::ostringstream text;
	text << texture << ' ' << scale << '\n';
	for (const Sprite &sprite : sprites) {
		text << sprite.x << ' ' << sprite.y << ' ' << sprite.width << ' ' << sprite.height << ' ' << sprite.left << ' '
			 << sprite.right << ' ' << sprite.top << ' ' << sprite.bottom << ' ' << sprite.name << '\n';
	}
	return text.str();
}
