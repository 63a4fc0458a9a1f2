#pragma once

#include "engine/Component.h"

// The part of a singleton that does not depend on its class.
namespace singletons {
struct Place {
	AnyRef instance;
	Ref<Object> object; // created for the instance; null when a scene contains the instance
};
Component &Get(const Description &kind, Place &place);
// Returns null when there is no instance.
Component *Find(const Description &kind, Place &place);
void End(Place &place);
}

// Base class of singletons. Most services of the game are such classes: managers, the event bus, openers of windows,
// and some screens that a scene brings along.
//
//     class ProfileManager : public QVMonoSignleton<ProfileManager> {
//         ...
//         DESCRIBED(ProfileManager, Component)
//     };
//     ProfileManager::GetInstance().Save();
//
// There is no list of them: each is created when it is first asked for, and stays for the rest of the run. One that a
// scene contains is found there, and is destroyed with its scene.
template <class T, class Base = Component>
class QVMonoSignleton : public Base {
public:
	static T &GetInstance() { return static_cast<T &>(singletons::Get(T::StaticDescription(), sPlace)); }
	// Returns null instead of creating the instance: its scene may be gone, or the program may be ending.
	static Ref<T> GetInstanceWithoutCreate()
	{
		return static_cast<T *>(singletons::Find(T::StaticDescription(), sPlace));
	}
	static bool HasInstance() { return bool(sPlace.instance); }
	static void DestroyInstance() { singletons::End(sPlace); }

private:
	inline static singletons::Place sPlace;
};
