#pragma once

#include "engine/Component.h"

// What all kinds of them do.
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
// There is no list of them: each appears when it is first asked for, and stays for the rest of the run. One that a
// scene has placed is found there, and goes with its scene.
template <class T, class Base = Component>
class QVMonoSignleton : public Base {
public:
	static T &GetInstance() { return static_cast<T &>(singletons::Get(T::StaticDescription(), sPlace)); }
	// For all who only want it if it is there: screens whose scene may be gone, and whatever says goodbye while the
	// program ends.
	static Ref<T> GetInstanceWithoutCreate()
	{
		return static_cast<T *>(singletons::Find(T::StaticDescription(), sPlace));
	}
	static bool HasInstance() { return bool(sPlace.instance); }
	static void DestroyInstance() { singletons::End(sPlace); }

private:
	inline static singletons::Place sPlace;
};
