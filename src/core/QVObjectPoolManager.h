#pragma once

#include "core/QVMonoSignleton.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

// Stands on every copy that came out of a pool and says where it belongs.
class QVObjectPoolRes : public Component {
public:
	// Gives the copy back, now or after some seconds.
	void DelayReleaseSelf();
	void DelayRelease(float time) { CallLater<&QVObjectPoolRes::DelayReleaseSelf>(time); }
	// Drops what DelayRelease has begun: the copy has come back earlier, and its next user must keep it.
	void CancelRelease() { CancelCalls<&QVObjectPoolRes::DelayReleaseSelf>(); }

	Ref<Object> mPrefab;
	bool mbFree = true; // it waits in the pool
	bool mbUI = false;  // it stays below its parent when it is given back

	DESCRIBED(QVObjectPoolRes, Component)
};

// Copies of one template. The free ones wait switched off; when there are none left, a new one is made.
class QVObjectPool {
public:
	QVObjectPool(Ref<Object> prefab, Ref<Object> poolRoot, int iInitCount);

	Ref<QVObjectPoolRes> Aquire();
	void Append(int iSize);
	void Release(QVObjectPoolRes &data);
	void Clean();
	Ref<Object> Prefab() const { return mPrefab; }

private:
	Ref<Object> mPrefab;
	Ref<Object> mPoolRoot;                         // above the free ones
	std::vector<Ref<QVObjectPoolRes>> mObjectList; // the free ones; the last one back is used again first
};

// Effects that are shown again and again, each kept in a few copies in place of a new one every time:
//
//     Ref<QVObjectPoolRes> effect = QVObjectPoolManager::GetInstance().Aquire("collect_effect");
//     if (effect)
//         effect->GetObject().SetParent(GetObject());
//
// Put a copy below an object of your own at once; otherwise the next Clean may destroy it.
class QVObjectPoolManager : public QVMonoSignleton<QVObjectPoolManager> {
public:
	// An effect by its name in the bundle, or a copy of any template; none when there is none.
	Ref<QVObjectPoolRes> Aquire(std::string_view strName);
	Ref<QVObjectPoolRes> Aquire(Ref<Object> prefab);
	// Gives it back; what came out of no pool is only switched off.
	void Release(Ref<Object> obj);
	void Release(Ref<QVObjectPoolRes> data);

	// Keeps copies ready. A pool that is there already grows only when asked to. False when there is no such template.
	bool CreateObjectPool(std::string_view strName, int iSize, bool bAppend);
	bool CreateObjectPool(Ref<Object> prefab, int iSize, bool bAppend);
	// Ends every pool with its free copies. A new board begins with it.
	void Clean();

private:
	QVObjectPool *FindPoolOf(Ref<Object> prefab);

	std::map<std::string, QVObjectPool, std::less<>> mObjectPoolDic;
	RefMap<Object, QVObjectPool> mPrefabObjectPoolDic;

	DESCRIBED(QVObjectPoolManager, Component)
};
