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

// One part of an account's data, such as the bag, the shop or the heroes. It belongs to an entity from Create to
// Release, and may listen to the server's messages in between.
class EntitySubSystem : public Referable {
public:
	// Called when the entity is created. `createCtx` holds the data for this system, if there is any.
	virtual bool Create(Entity &master, const Value &createCtx);
	virtual void Release();
	// Called once all systems of the entity are created.
	virtual void CreateComplete() {}
	// Returns the data from which another system of this kind could be created.
	virtual Value PackCreateCtx() const { return {}; }

protected:
	// Calls the handler for every message of the server, until Release.
	void Listen(Handler<const GSProto::SCMessage &> handler);

	Ref<Entity> mMaster;

private:
	Handler<const GSProto::SCMessage &> mReceive;
};

// A kind of system: its type, and the function that creates one.
struct SubSystemType {
	std::type_index id;
	Owned<EntitySubSystem> (*make)();

	template <class T>
	static SubSystemType Of()
	{
		return {typeid(T), [] { return Owned<EntitySubSystem>(new T); }};
	}
};

// The data from which an entity and its systems are created.
struct EntityCreateCtx {
	int mTankID = 0; // for heroes
	int mTankUUID = 0;
	int mTankLevel = 0;
	std::map<std::type_index, Value> mSubSystemCreateCtx;
	Ref<Object> mBindObj;
};

// Something with data in several systems: the player, or a hero. EntityManager creates entities.
class Entity : public Referable {
public:
	// Creates the systems. Returns false when the entity cannot be created.
	virtual bool Create(const EntityCreateCtx &createCtx);
	virtual void Release();
	EntityCreateCtx PackCreateCtx() const;

	// Returns the first system of this kind, or null.
	template <class T>
	Ref<T> GetSubSystem() const
	{
		for (const auto &system : mSubSystemList)
			if (auto *found = dynamic_cast<T *>(system.get()))
				return found;
		return nullptr;
	}

protected:
	// Returns the kinds of systems, in the order in which they are created and get the server's messages.
	virtual std::vector<SubSystemType> GetSubSystemList() const { return {}; }

	Ref<Object> mBindGameObject; // the hero as it stands in a scene

private:
	void InitSubSystem(const EntityCreateCtx &createCtx);

	std::vector<Owned<EntitySubSystem>> mSubSystemList;
};
