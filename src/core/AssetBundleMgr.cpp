#include "core/AssetBundleMgr.h"

#include "core/Coroutiner.h"
#include "core/DownLoadProgress.h"
#include "core/Resources.h"
#include "engine/Bundle.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/PerRun.h"
#include "engine/Routine.h"
#include "engine/Text.h"
#include "engine/World.h"

#include <array>
#include <map>
#include <ranges>

namespace {
constexpr std::array<std::string_view, 7> bundleNames = {
	"ui_texture", "tank_effect", "battle_tank", "bin", "sound", "blocks", "ui"};
constexpr std::array<std::string_view, 4> bundlesOfBoard = {"bin", "blocks", "blocks2", "ui"};
constexpr char manifestName[] = "assetBundleManifest";

struct Bundles {
	bool isInitlized = false;
	std::string folder;
	BundleManifest manifest;
	std::map<std::string, std::shared_ptr<Bundle>, std::less<>> open;
	std::map<std::string, GameAsset, std::less<>> assets; // by name in lower case; empty when missing
};
PerRun<Bundles> bundles;

const BundleManifest::Entry *FindListed(std::string_view name)
{
	const auto &listed = bundles->manifest.bundles;
	auto place = std::ranges::find(listed, name, &BundleManifest::Entry::name);
	if (place != listed.end())
		return &*place;
	LogError("AssetBundle:" + std::string(name) + "不存在!!"); // does not exist
	return nullptr;
}

// Returns a bundle, opened if need be. Returns null, and logs an error, when the file cannot be read; the next call
// tries again.
std::shared_ptr<Bundle> Open(const std::string &name)
{
	auto known = bundles->open.find(name);
	if (known != bundles->open.end())
		return known->second;
	std::shared_ptr<Bundle> bundle = Bundle::FindOpen(name);
	try {
		if (!bundle)
			bundle = Bundle::Open(bundles->folder + name);
	} catch (const BundleError &error) {
		LogError(error.what());
		return nullptr;
	}
	bundles->open[name] = bundle;
	return bundle;
}

// Returns whether the game can be played with the bundle as it is. A board without some of its tables, blocks or
// screens would open, but be broken, so each asset of those bundles is read. Pictures and sounds may be missing.
bool IsWholeWhereItMatters(Bundle &bundle)
{
	if (std::ranges::find(bundlesOfBoard, bundle.Name()) == bundlesOfBoard.end())
		return true;
	try {
		for (const std::string &asset : bundle.AssetNames())
			bundle.Load(asset);
		return true;
	} catch (const BundleError &error) {
		LogError(error.what());
		return false;
	}
}

bool ReadManifest()
{
	try {
		std::optional<Asset> text = Bundle::Open(bundles->folder + manifestName)->Load(manifestName);
		if (!text)
			throw BundleError(bundles->folder + manifestName + " is empty");
		bundles->manifest = BundleManifest::FromText(text->bytes);
		return true;
	} catch (const std::exception &error) {
		LogError(error.what());
		return false;
	}
}

Routine OpenAll(Component &, AssetBundleInitFinish initCb, AssetBundleProgress progressCb)
{
	auto fail = [&initCb](const std::string &file) {
		bundles->isInitlized = false;
		initCb(false, file);
	};
	if (!ReadManifest()) {
		fail(manifestName);
		co_return;
	}
	const std::vector<BundleManifest::Entry> listed = bundles->manifest.bundles;
	DownLoadProgress progress;
	progress.bDownload = progress.bDownloadFinsih = progress.bCompressing = true;
	for (std::size_t count = 1; count <= listed.size(); count++) {
		const std::shared_ptr<Bundle> bundle = Open(listed[count - 1].name);
		if (!bundle || !IsWholeWhereItMatters(*bundle)) {
			bundles->open.erase(listed[count - 1].name);
			fail(listed[count - 1].name);
			co_return;
		}
		progress.fProgress = float(count) / listed.size() * 100.0;
		progress.bCompressFinish = count == listed.size();
		progressCb(progress);
		if (!progress.bCompressFinish)
			co_await NextFrame();
	}
	initCb(true, "");
}

// Returns the cached asset, or null when it has not been loaded yet.
const GameAsset *FindKnown(const std::string &plainName)
{
	auto place = bundles->assets.find(plainName);
	return place == bundles->assets.end() ? nullptr : &place->second;
}

GameAsset Load(Bundle &bundle, const std::string &plainName)
{
	if (const GameAsset *known = FindKnown(plainName))
		return *known;
	GameAsset unpacked;
	try {
		if (std::optional<Asset> asset = bundle.Load(plainName))
			unpacked = GameAsset::Unpack(plainName, std::move(*asset));
	} catch (const BundleError &error) {
		LogError(error.what());
	}
	bundles->assets[plainName] = unpacked;
	return unpacked;
}
}

void AssetBundleMgr::InitlizeAssetBundle(AssetBundleInitFinish initCb, AssetBundleProgress progressCb)
{
	if (bundles->isInitlized) {
		DownLoadProgress finished;
		finished.bDownloadFinsih = true;
		progressCb(finished);
		initCb(true, "");
		return;
	}
	bundles->folder = ShippedFolder() + "/Android/";
	LogInfo("StreamAsset Path:" + bundles->folder);
	LogInfo("PersistPath:" + SavedFolder());
	bundles->isInitlized = true;
	OpenAll(Coroutiner::Runner(), std::move(initCb), std::move(progressCb));
}

GameAsset AssetBundleMgr::GetAssetObject(BundleKind kind, std::string_view name)
{
	const std::string_view bundleName = GetAssetBundleNameByType(kind);
	if (name.empty() || bundleName.empty())
		return {};
	const std::string plainName = LowerCase(name);
	if (const GameAsset *known = FindKnown(plainName))
		return *known;
	std::shared_ptr<Bundle> bundle = getAssetBundle(bundleName);
	return bundle ? Load(*bundle, plainName) : GameAsset();
}

Ref<Object> AssetBundleMgr::GetAssetGameObjectInstance(BundleKind kind, std::string_view name)
{
	return Copy(GetAssetObject(kind, name).Template());
}

std::vector<Ref<Object>> AssetBundleMgr::GetAllTemplates(std::string_view bundleName)
{
	std::vector<Ref<Object>> templates;
	if (std::shared_ptr<Bundle> bundle = getAssetBundle(bundleName))
		for (const std::string &name : bundle->AssetNames(AssetKind::Template))
			if (Ref<Object> found = Load(*bundle, name).Template())
				templates.push_back(found);
	return templates;
}

GameAsset AssetBundleMgr::Find(std::string_view name)
{
	if (GameAsset found = Resources::Load(name))
		return found;
	const std::string plainName = LowerCase(name);
	if (const GameAsset *known = FindKnown(plainName))
		return *known;
	for (const auto &listed : bundles->manifest.bundles)
		if (std::shared_ptr<Bundle> bundle = Open(listed.name); bundle && bundle->Has(plainName))
			return Load(*bundle, plainName);
	return {};
}

std::string_view AssetBundleMgr::GetAssetBundleNameByType(BundleKind kind)
{
	const auto place = std::size_t(kind);
	return place < bundleNames.size() ? bundleNames[place] : std::string_view();
}

std::shared_ptr<Bundle> AssetBundleMgr::getAssetBundle(std::string_view bundleName)
{
	if (bundleName.empty())
		return nullptr;
	auto known = bundles->open.find(bundleName);
	if (known != bundles->open.end())
		return known->second;
	const BundleManifest::Entry *listed = FindListed(bundleName);
	if (!listed)
		return nullptr;
	// A needed bundle whose file cannot be opened does not stop this one: the rest of it can be used.
	for (const std::string &needed : std::views::reverse(listed->dependencies)) {
		if (!FindListed(needed))
			return nullptr;
		Open(needed);
	}
	return Open(listed->name);
}
