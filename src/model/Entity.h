#pragma once

#include "engine/Handler.h"
#include "engine/Value.h"

#include <map>
#include <typeindex>
#include <vector>

class Entity;
class Object;

namespace GSProto {
struct SCMessage;
}

// One area of an account's data: the bag, the shop, the heroes. It belongs to an entity from its creation to its
// release, and may hear what the server says in between.
class EntitySubSystem : public Referable {
public:
	// `createCtx` is what the entity has for this kind of system, or none.
	virtual bool Create(Entity &master, const Value &createCtx);
	virtual void Release();
	// Called as soon as all systems of the entity are there.
	virtual void CreateComplete() {}
	// What another system of this kind could begin with.
	virtual Value PackCreateCtx() const { return {}; }

protected:
	// Every message of the server, until the release.
	void Listen(Handler<const GSProto::SCMessage &> handler);

	Ref<Entity> mMaster;

private:
	Handler<const GSProto::SCMessage &> mReceive;
};

// A kind of system: how to tell it from others, and how to make one.
struct SubSystemType {
	std::type_index id;
	Owned<EntitySubSystem> (*make)();

	template <class T>
	static SubSystemType Of()
	{
		return {typeid(T), [] { return Owned<EntitySubSystem>(new T); }};
	}
};

// What an entity and its systems begin with.
struct EntityCreateCtx {
	int mTankID = 0; // of a hero
	int mTankUUID = 0;
	int mTankLevel = 0;
	std::map<std::type_index, Value> mSubSystemCreateCtx;
	Ref<Object> mBindObj;
};

// Something that has data of its own, sorted into systems: the player, a hero. EntityManager makes them.
class Entity : public Referable {
public:
	// False when it cannot be made.
	virtual bool Create(const EntityCreateCtx &createCtx);
	virtual void Release();
	EntityCreateCtx PackCreateCtx() const;

	// The first system of this kind, or none.
	template <class T>
	Ref<T> GetSubSystem() const
	{
		for (const auto &system : mSubSystemList)
			if (auto *found = dynamic_cast<T *>(system.get()))
				return found;
		return nullptr;
	}

protected:
	// In the order in which they are made and hear the server.
	virtual std::vector<SubSystemType> GetSubSystemList() const { return {}; }

	Ref<Object> mBindGameObject; // the hero as it stands in a scene

private:
	void InitSubSystem(const EntityCreateCtx &createCtx);

	std::vector<Owned<EntitySubSystem>> mSubSystemList;
};
