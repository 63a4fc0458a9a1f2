#include "core/QVObjectPoolManager.h"

#include "core/AssetBundleMgr.h"
#include "engine/Log.h"
#include "engine/World.h"

#include <utility>

DESCRIBE(QVObjectPoolRes)
DESCRIBE(QVObjectPoolManager)

void QVObjectPoolRes::DelayReleaseSelf()
{
	QVObjectPoolManager::GetInstance().Release(Ref<QVObjectPoolRes>(this));
}

QVObjectPool::QVObjectPool(Ref<Object> prefab, Ref<Object> poolRoot, int iInitCount)
	: mPrefab(prefab), mPoolRoot(poolRoot)
{
	Append(iInitCount);
}

Ref<QVObjectPoolRes> QVObjectPool::Aquire()
{
	if (!mPrefab)
		return nullptr;
	while (!mObjectList.empty()) {
		Ref<QVObjectPoolRes> free = mObjectList.back();
		mObjectList.pop_back();
		if (!free)
			continue;
		free->mbFree = false;
		free->GetObject().SetActive(true);
		return free;
	}
	QVObjectPoolRes &made = Copy(mPrefab)->Add<QVObjectPoolRes>();
	made.mPrefab = mPrefab;
	made.mbFree = false;
	return made;
}

void QVObjectPool::Append(int iSize)
{
	if (!mPrefab) {
		LogInfo("mPrefab is null!!!");
		return;
	}
	for (int i = 0; i < iSize; i++) {
		Ref<Object> copy = CopyInactive(mPrefab);
		copy->SetParent(mPoolRoot);
		QVObjectPoolRes &free = copy->Add<QVObjectPoolRes>();
		free.mPrefab = mPrefab;
		mObjectList.push_back(free);
	}
}

void QVObjectPool::Release(QVObjectPoolRes &data)
{
	if (data.mbFree)
		return;
	data.mbFree = true;
	data.CancelRelease();
	data.GetObject().SetActive(false);
	if (!data.mbUI)
		data.GetObject().SetParent(mPoolRoot);
	mObjectList.push_back(data);
}

void QVObjectPool::Clean()
{
	mPrefab = nullptr;
	for (const Ref<QVObjectPoolRes> &free : std::exchange(mObjectList, {}))
		if (free)
			Destroy(Ref<Object>(free->GetObject()));
}

Ref<QVObjectPoolRes> QVObjectPoolManager::Aquire(std::string_view strName)
{
	auto pool = mObjectPoolDic.find(strName);
	if (pool != mObjectPoolDic.end())
		return pool->second.Aquire();
	return CreateObjectPool(strName, 1, true) ? Aquire(strName) : nullptr;
}

Ref<QVObjectPoolRes> QVObjectPoolManager::Aquire(Ref<Object> prefab)
{
	auto pool = mPrefabObjectPoolDic.find(prefab);
	if (pool != mPrefabObjectPoolDic.end())
		return pool->second.Aquire();
	return CreateObjectPool(prefab, 1, true) ? Aquire(prefab) : nullptr;
}

void QVObjectPoolManager::Release(Ref<Object> obj)
{
	if (!obj)
		return;
	if (Ref<QVObjectPoolRes> data = obj->Get<QVObjectPoolRes>())
		Release(data);
	else
		obj->SetActive(false);
}

void QVObjectPoolManager::Release(Ref<QVObjectPoolRes> data)
{
	if (!data || !data->mPrefab)
		return;
	if (QVObjectPool *pool = FindPoolOf(data->mPrefab))
		pool->Release(*data);
	else
		Destroy(Ref<Object>(data->GetObject()));
}

QVObjectPool *QVObjectPoolManager::FindPoolOf(Ref<Object> prefab)
{
	auto place = mPrefabObjectPoolDic.find(prefab);
	if (place != mPrefabObjectPoolDic.end())
		return &place->second;
	for (auto &[name, pool] : mObjectPoolDic)
		if (pool.Prefab() == prefab)
			return &pool;
	return nullptr;
}

bool QVObjectPoolManager::CreateObjectPool(std::string_view strName, int iSize, bool bAppend)
{
	auto pool = mObjectPoolDic.find(strName);
	if (pool != mObjectPoolDic.end()) {
		if (bAppend)
			pool->second.Append(iSize);
		return true;
	}
	Ref<Object> prefab = AssetBundleMgr::GetAssetObject(BundleKind::TankEffect, strName).Template();
	if (!prefab)
		return false;
	mObjectPoolDic.emplace(strName, QVObjectPool(prefab, GetObject(), iSize));
	return true;
}

bool QVObjectPoolManager::CreateObjectPool(Ref<Object> prefab, int iSize, bool bAppend)
{
	if (!prefab)
		return false;
	auto pool = mPrefabObjectPoolDic.find(prefab);
	if (pool == mPrefabObjectPoolDic.end())
		mPrefabObjectPoolDic.emplace(prefab, QVObjectPool(prefab, GetObject(), iSize));
	else if (bAppend)
		pool->second.Append(iSize);
	return true;
}

void QVObjectPoolManager::Clean()
{
	for (auto &[name, pool] : mObjectPoolDic)
		pool.Clean();
	for (auto &[prefab, pool] : mPrefabObjectPoolDic)
		pool.Clean();
	mObjectPoolDic.clear();
	mPrefabObjectPoolDic.clear();
	for (const Ref<Object> &left : GetObject().Children())
		Destroy(left);
}
