#pragma once

#include "core/QVMonoSignleton.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

// The component on every copy that came out of a pool. It knows the copy's template, and so its pool.
class QVObjectPoolRes : public Component {
public:
	// Returns the copy to its pool, now or after some seconds.
	void DelayReleaseSelf();
	void DelayRelease(float time) { CallLater<&QVObjectPoolRes::DelayReleaseSelf>(time); }
	// Cancels DelayRelease: the copy has been returned earlier, and its next user must keep it.
	void CancelRelease() { CancelCalls<&QVObjectPoolRes::DelayReleaseSelf>(); }

	Ref<Object> mPrefab;
	bool mbFree = true; // whether the copy waits in its pool
	bool mbUI = false;  // whether the copy stays below its parent when it is returned

	DESCRIBED(QVObjectPoolRes, Component)
};

// Copies of one template. The free ones are inactive; when none is left, a new one is made.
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
	Ref<Object> mPoolRoot;                         // the parent of the free copies
	std::vector<Ref<QVObjectPoolRes>> mObjectList; // the free copies; the one returned last is used first
};

// Pools of effects that are shown again and again: a few copies are reused, instead of a new one every time.
//
//     Ref<QVObjectPoolRes> effect = QVObjectPoolManager::GetInstance().Aquire("collect_effect");
//     if (effect)
//         effect->GetObject().SetParent(GetObject());
//
// Put a copy below an object of your own at once; otherwise the next Clean may destroy it.
class QVObjectPoolManager : public QVMonoSignleton<QVObjectPoolManager> {
public:
	// Returns a copy of an effect, by its name in the bundle, or of any template; null when there is no such template.
	Ref<QVObjectPoolRes> Aquire(std::string_view strName);
	Ref<QVObjectPoolRes> Aquire(Ref<Object> prefab);
	// Returns a copy to its pool, or destroys it if the pool is gone. An object that is from no pool is only made
	// inactive.
	void Release(Ref<Object> obj);
	void Release(Ref<QVObjectPoolRes> data);

	// Creates a pool with iSize free copies. One that exists already grows by iSize, but only with bAppend. Returns
	// false when there is no such template.
	bool CreateObjectPool(std::string_view strName, int iSize, bool bAppend);
	bool CreateObjectPool(Ref<Object> prefab, int iSize, bool bAppend);
	// Destroys all pools with their free copies. Called when a new board begins.
	void Clean();

private:
	QVObjectPool *FindPoolOf(Ref<Object> prefab);

	std::map<std::string, QVObjectPool, std::less<>> mObjectPoolDic;
	RefMap<Object, QVObjectPool> mPrefabObjectPoolDic;

	DESCRIBED(QVObjectPoolManager, Component)
};
