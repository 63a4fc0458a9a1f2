#pragma once

#include "engine/Object.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

// Keeps objects that have left a map, switched off, until they are wanted again. Each map has its own pool, which goes
// with the map. While pooling is off, which is the default, objects are destroyed and made anew.
class AssetPool {
public:
	explicit AssetPool(const Component &map) : mMap(map) {}

	void EnablePooling() { mIsPooling = true; }
	void DisablePooling() { mIsPooling = false; }
	bool IsPoolingEnabled() const { return mIsPooling; }

	// Whether objects should be asked for by name, from the built-in resources. The log then mentions each one that is
	// asked for by its template.
	void EnableResources() { USE_RESOURCES = true; }
	void DisableResources() { USE_RESOURCES = false; }
	bool DEBUG_MODE = false; // what comes and goes is told in the log

	// Whether what is destroyed goes at once, which is the default, or at the end of the frame.
	void EnableDestroyImmediate() { mDestroysNow = true; }
	void DisableDestroyImmediate() { mDestroysNow = false; }

	// Objects that have waited for this many seconds are destroyed. UpdatePool is told how much time has passed.
	void EnableAssetExpiry(float timeToLife);
	void DisableAssetExpiry() { mExpires = false; }
	void UpdatePool(float deltaTime);

	// The object that has waited longest under the template's name, made like the template again, or else a new copy.
	// By name alone it finds only waiting objects and built-in templates, or none.
	Ref<Object> Instantiate(const Ref<Object> &source);
	Ref<Object> Instantiate(std::string_view name);
	// Takes an object away, to wait here or for good. One that waits already is refused.
	void Destroy(const Ref<Object> &object);

	int CountOf(std::string_view name) const;
	void ClearPools();

private:
	struct AssetPoolEntry {
		Ref<Object> gameObject;
		float lifeTime = 0;
	};
	using Waiting = std::vector<AssetPoolEntry>;

	Ref<Object> Take(std::string_view name);
	Ref<Object> TakeOrCopy(const Ref<Object> &source);
	Ref<Object> Make(const Ref<Object> &source) const;
	void Tell(const std::string &what) const;
	void End(const Ref<Object> &object) const;

	const Component &mMap;
	Ref<Object> assetPoolObject; // above all that waits
	std::map<std::string, Waiting, std::less<>> pool;
	float assetLifeTime = 0;
	bool USE_RESOURCES = false;
	bool mExpires = false;
	bool mIsPooling = false;
	bool mDestroysNow = true;
};
