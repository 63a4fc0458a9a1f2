#pragma once

#include "core/GameAsset.h"
#include "engine/Handler.h"

#include <string_view>

class Bundle;
struct DownLoadProgress;

// What kinds of things there are, and the bundle of each.
enum class BundleKind {
	UiTexture,  // pictures of windows, icons
	TankEffect, // short effects
	BattleTank, // animated figures
	Bin,        // tables
	Sound,
	Blocks, // what stands on the board
	Ui,     // windows, cells, and the other pieces that scenes are made of
};

// Whether the start went well, and if not, which file is to blame.
using AssetBundleInitFinish = Handler<bool, const std::string &>;
using AssetBundleProgress = Handler<const DownLoadProgress &>;

// The game's data, in bundles. The logo scene opens them; from then on everybody asks here by kind and name, in any
// letter case. All that was asked for stays in memory for the run, found by its name alone whatever the kind. A bundle
// that is needed before its turn is opened at once, with those that it needs itself.
class AssetBundleMgr {
public:
	// Opens one bundle a frame and tells after each how far it is. The second time everything is there already. After a
	// failure the start can be tried again.
	static void InitlizeAssetBundle(AssetBundleInitFinish initCb, AssetBundleProgress progressCb);

	static GameAsset GetAssetObject(BundleKind kind, std::string_view name);
	// A new copy of a template in the scene; none when there is no template of that name.
	static Ref<Object> GetAssetGameObjectInstance(BundleKind kind, std::string_view name);
	// Every template of a bundle, in the bundle's order.
	static std::vector<Ref<Object>> GetAllTemplates(std::string_view bundleName);
	// An asset by its name alone, from the built-in resources or any bundle: so templates name what they are made of.
	static GameAsset Find(std::string_view name);

	// Empty for a number that is no kind.
	static std::string_view GetAssetBundleNameByType(BundleKind kind);
	// Null when the bundle, or one that it needs, is not in the list of bundles, or when its own file cannot be opened.
	static std::shared_ptr<Bundle> getAssetBundle(std::string_view bundleName);
};
