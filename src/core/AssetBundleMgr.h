#pragma once

#include "core/GameAsset.h"
#include "engine/Handler.h"

#include <string_view>

class Bundle;
struct DownLoadProgress;

// The kinds of assets. Each kind has its own bundle.
enum class BundleKind {
	UiTexture,  // pictures of windows, icons
	TankEffect, // short effects
	BattleTank, // animated figures
	Bin,        // tables
	Sound,
	Blocks, // what stands on the board
	Ui,     // windows, cells, and the other pieces that scenes are made of
};

// Called when the bundles are open, or one has failed: whether all are open, and if not, which file is to blame.
using AssetBundleInitFinish = Handler<bool, const std::string &>;
using AssetBundleProgress = Handler<const DownLoadProgress &>;

// Finds the game's assets, which lie in bundles. The logo scene opens all bundles; from then on assets are found by
// kind and name, in any letter case. An asset stays in memory for the run, and is cached by its name alone, whatever
// its kind. A bundle that is needed before the logo scene has opened it is opened at once, with its dependencies.
class AssetBundleMgr {
public:
	// Opens one bundle per frame, and reports the progress after each. Once this has begun, a further call reports
	// success at once; after a failure, it tries again.
	static void InitlizeAssetBundle(AssetBundleInitFinish initCb, AssetBundleProgress progressCb);

	static GameAsset GetAssetObject(BundleKind kind, std::string_view name);
	// Returns a new copy of a template in the scene; null when there is no template of that name.
	static Ref<Object> GetAssetGameObjectInstance(BundleKind kind, std::string_view name);
	// Every template of a bundle, in the bundle's order.
	static std::vector<Ref<Object>> GetAllTemplates(std::string_view bundleName);
	// Finds an asset by its name alone, in the built-in resources or in any bundle. Templates refer to their parts this
	// way.
	static GameAsset Find(std::string_view name);

	// Returns an empty name for a number that is no BundleKind.
	static std::string_view GetAssetBundleNameByType(BundleKind kind);
	// Returns null when the bundle or one of its dependencies is not in the manifest, or when its own file cannot be
	// opened.
	static std::shared_ptr<Bundle> getAssetBundle(std::string_view bundleName);
};
