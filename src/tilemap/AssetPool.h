#pragma once

#include "engine/Object.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

// Keeps inactive objects that have left a map until they are needed again. Each map has its own pool, which is
// destroyed with the map. While pooling is off, which is the default, objects are destroyed and recreated.
class AssetPool {
public:
	explicit AssetPool(const Component &map) : mMap(map) {}

	void EnablePooling() { mIsPooling = true; }
	void DisablePooling() { mIsPooling = false; }
	bool IsPoolingEnabled() const { return mIsPooling; }

	// For maps that should request objects by name only: logs each request by a template.
	void EnableResources() { USE_RESOURCES = true; }
	void DisableResources() { USE_RESOURCES = false; }
	bool DEBUG_MODE = false; // whether each object that comes or goes is logged

	// Set whether objects are destroyed at once, which is the default, or at the end of the frame.
	void EnableDestroyImmediate() { mDestroysNow = true; }
	void DisableDestroyImmediate() { mDestroysNow = false; }

	// Objects that have waited for this many seconds are destroyed. UpdatePool is told how much time has passed.
	void EnableAssetExpiry(float timeToLife);
	void DisableAssetExpiry() { mExpires = false; }
	void UpdatePool(float deltaTime);

	// Returns the object that has waited longest under the template's name, made equal to the template again, or else a
	// new copy. By name alone, it finds only waiting objects and built-in templates, and else returns null.
	Ref<Object> Instantiate(const Ref<Object> &source);
	Ref<Object> Instantiate(std::string_view name);
	// Takes an object away from the map, to wait here, or to be destroyed while pooling is off. Refuses an object that
	// waits here already.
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
	Ref<Object> assetPoolObject; // the parent of all waiting objects
	std::map<std::string, Waiting, std::less<>> pool;
	float assetLifeTime = 0;
	bool USE_RESOURCES = false;
	bool mExpires = false;
	bool mIsPooling = false;
	bool mDestroysNow = true;
};
