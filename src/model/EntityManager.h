#pragma once

#include "model/Entity.h"

// Makes entities.
struct EntityManager {
	// None when its data cannot be made.
	template <class T>
	static Owned<T> CreateEntityCommon(const EntityCreateCtx &ctx)
	{
		Owned<T> entity = MakeOwned<T>();
		return entity->Create(ctx) ? std::move(entity) : nullptr;
	}
};
