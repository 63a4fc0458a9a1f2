#pragma once

#include "engine/Component.h"

// The part of a singleton that does not depend on its class.
namespace singletons {
struct Place {
	AnyRef instance;
	Ref<Object> object; // made for the instance; none when a scene has brought it
};
Component &Get(const Description &kind, Place &place);
// Null when it is not there.
Component *Find(const Description &kind, Place &place);
void End(Place &place);
}

// One of a kind. The services of the game are such classes: managers, owners of tables, the event bus, openers of
// windows, and some screens that a scene brings along.
//
//     class SoundManager : public QVMonoSignleton<SoundManager> {
//         ...
//         DESCRIBED(SoundManager, Component)
//     };
//     SoundManager::GetInstance().GetSoundStr(id);
//
// There is no list of them: each is made when it is first asked for, and stays for the rest of the run. One that a
// scene has placed is found there, and is destroyed with its scene.
template <class T, class Base = Component>
class QVMonoSignleton : public Base {
public:
	static T &GetInstance() { return static_cast<T &>(singletons::Get(T::StaticDescription(), sPlace)); }
	// For callers that only want it if it is there: its scene may be gone, or the program may be ending.
	static Ref<T> GetInstanceWithoutCreate()
	{
		return static_cast<T *>(singletons::Find(T::StaticDescription(), sPlace));
	}
	static bool HasInstance() { return bool(sPlace.instance); }
	static void DestroyInstance() { singletons::End(sPlace); }

private:
	inline static singletons::Place sPlace;
};
