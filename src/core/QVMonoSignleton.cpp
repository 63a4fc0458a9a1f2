#include "core/QVMonoSignleton.h"

#include "engine/World.h"

Component *singletons::Find(const Description &kind)
{
	return FindAnyComponent(kind);
}

Component &singletons::Make(const Description &kind, Ref<Object> &object)
{
	Object &made = NewObject(kind.Name());
	made.SetPersistent();
	Component &instance = made.Add(kind);
	if (Ref<Object> root = FindObject("MonoSingletonRoot"))
		made.SetParent(root);
	object = made;
	return instance;
}

void singletons::End(Component &instance, Ref<Object> object)
{
	DestroyNow(instance.GetObject());
	DestroyNow(object);
}
