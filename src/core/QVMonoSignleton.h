#pragma once

#include "engine/Component.h"

// One of a kind. The services of the game are such classes: managers, owners of tables, the event bus, openers of
// windows, and some screens that a scene brings along.
//
//     class SoundManager : public QVMonoSignleton<SoundManager> {
//         ...
//         DESCRIBED(SoundManager, Component)
//     };
//     SoundManager::GetInstance().GetSoundStr(id);
//
// There is no list of them: each appears when it is first asked for, and stays for the rest of the run. One that a
// scene has placed is found there, and goes with its scene.
template <class T, class Base = Component>
class QVMonoSignleton : public Base {
public:
	static T &GetInstance();
	// For all who only want it if it is there: screens whose scene may be gone, and whatever says goodbye while the
	// program ends.
	static Ref<T> GetInstanceWithoutCreate();
	static bool HasInstance() { return bool(_instance); }
	static void DestroyInstance();

private:
	inline static Ref<T> _instance;
	inline static Ref<Object> _attachObject; // made for the instance; none when a scene has brought it
};

// The same for all kinds.
namespace singletons {
Component *Find(const Description &kind);
Component &Make(const Description &kind, Ref<Object> &object);
void End(Component &instance, Ref<Object> object);
}

template <class T, class Base>
T &QVMonoSignleton<T, Base>::GetInstance()
{
	if (Ref<T> instance = GetInstanceWithoutCreate())
		return *instance;
	T &made = static_cast<T &>(singletons::Make(T::StaticDescription(), _attachObject));
	_instance = made;
	return made;
}

template <class T, class Base>
Ref<T> QVMonoSignleton<T, Base>::GetInstanceWithoutCreate()
{
	if (!_instance)
		_instance = static_cast<T *>(singletons::Find(T::StaticDescription()));
	return _instance;
}

template <class T, class Base>
void QVMonoSignleton<T, Base>::DestroyInstance()
{
	if (T *instance = _instance.Get())
		singletons::End(*instance, _attachObject);
	_instance = nullptr;
	_attachObject = nullptr;
}
