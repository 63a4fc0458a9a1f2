#include "core/QVMonoSignleton.h"

#include "engine/World.h"

#include <utility>

namespace {
Component &Make(const Description &kind, Ref<Object> &object)
{
	Object &made = NewObject(kind.Name());
	made.SetPersistent();
	Component &instance = made.Add(kind);
	if (Ref<Object> root = FindObject("MonoSingletonRoot"))
		made.SetParent(root);
	object = made;
	return instance;
}
}

Component *singletons::Find(const Description &kind, Place &place)
{
	if (Referable *instance = place.instance.Find())
		return static_cast<Component *>(instance);
	Component *found = FindAnyComponent(kind);
	place.instance = found;
	return found;
}

Component &singletons::Get(const Description &kind, Place &place)
{
	if (Component *instance = Find(kind, place))
		return *instance;
	Component &made = Make(kind, place.object);
	place.instance = made;
	return made;
}

void singletons::End(Place &place)
{
	if (Referable *instance = place.instance.Find())
		DestroyNow(static_cast<Component *>(instance)->GetObject());
	DestroyNow(place.object);
	place = {};
}
