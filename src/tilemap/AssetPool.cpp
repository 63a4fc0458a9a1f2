#include "tilemap/AssetPool.h"

#include "core/Resources.h"
#include "engine/Log.h"
#include "engine/World.h"

#include <algorithm>

void AssetPool::EnableAssetExpiry(float timeToLife)
{
	mExpires = true;
	assetLifeTime = timeToLife;
}

void AssetPool::UpdatePool(float deltaTime)
{
	if (!mExpires)
		return;
	for (auto &[name, waiting] : pool) {
		for (AssetPoolEntry &entry : waiting)
			if ((entry.lifeTime += deltaTime) >= assetLifeTime)
				End(entry.gameObject);
		std::erase_if(waiting, [this](const AssetPoolEntry &entry) { return entry.lifeTime >= assetLifeTime; });
	}
}

void AssetPool::Tell(const std::string &what) const
{
	if (DEBUG_MODE)
		LogInfo(what);
}

Ref<Object> AssetPool::Make(const Ref<Object> &source) const
{
	Tell("Instantiating " + source->Name() + " from prefab.");
	return Copy(source);
}

Ref<Object> AssetPool::Instantiate(const Ref<Object> &source)
{
	if (USE_RESOURCES)
		LogInfo("Instantiating from prefab when Resource usage is enabled. This is at your discretion.");
	return TakeOrCopy(source);
}

Ref<Object> AssetPool::TakeOrCopy(const Ref<Object> &source)
{
	const Ref<Object> waiting = Take(source->Name());
	if (!waiting)
		return Make(source);
	if (!Renew(*waiting, *source)) {
		End(waiting);
		return Make(source);
	}
	waiting->SetActive(source->IsActive());
	return waiting;
}

Ref<Object> AssetPool::Instantiate(std::string_view name)
{
	if (const Ref<Object> source = Resources::Has(name) ? Resources::Load(name).Template() : nullptr)
		return TakeOrCopy(source);
	const Ref<Object> waiting = Take(name);
	if (waiting)
		waiting->SetActive(true);
	return waiting;
}

Ref<Object> AssetPool::Take(std::string_view name)
{
	const auto known = pool.find(name);
	if (known == pool.end())
		return nullptr;
	std::erase_if(known->second, [](const AssetPoolEntry &entry) { return !entry.gameObject; });
	if (known->second.empty())
		return nullptr;
	const Ref<Object> taken = known->second.front().gameObject;
	known->second.erase(known->second.begin());
	taken->SetParent(nullptr);
	Tell("Instantiate: " + std::to_string(known->second.size()) + " assets in pool for object: " + taken->Name());
	return taken;
}

void AssetPool::Destroy(const Ref<Object> &object)
{
	if (!object)
		return;
	if (!mIsPooling)
		return End(object);
	if (!assetPoolObject) {
		assetPoolObject = NewObject("Asset Pool");
		assetPoolObject->SetParent(mMap.GetObject());
	}
	if (object->Parent() == assetPoolObject) {
		LogWarning("Asset Pool already contains object: " + object->Name());
		return;
	}
	pool[object->Name()].push_back({object});
	object->SetActive(false);
	object->SetParent(assetPoolObject);
	object->SetLocalPosition(Vec3(0));
	Tell("Destroy:" + std::to_string(CountOf(object->Name())) + " assets in pool for object: " + object->Name());
}

int AssetPool::CountOf(std::string_view name) const
{
	const auto known = pool.find(name);
	return known == pool.end() ? 0 : known->second.size();
}

void AssetPool::ClearPools()
{
	Tell("Clearing pools.");
	for (const auto &[name, waiting] : pool)
		for (const AssetPoolEntry &entry : waiting)
			End(entry.gameObject);
	pool.clear();
}

void AssetPool::End(const Ref<Object> &object) const
{
	if (mDestroysNow)
		DestroyNow(object);
	else
		::Destroy(object);
}
