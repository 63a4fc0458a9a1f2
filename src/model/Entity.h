#pragma once

#include "engine/Ref.h"

#include <vector>

// One area of a player's data.
class EntitySubSystem : public Referable {};

// How an entity begins.
struct EntityCreateCtx {};

// Something that has data of its own, sorted into systems: the player, a hero.
class Entity : public Referable {
public:
	// False when it cannot be made.
	virtual bool Create(const EntityCreateCtx &) { return true; }
	virtual void Release() {}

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
	std::vector<Owned<EntitySubSystem>> mSubSystemList;
};
