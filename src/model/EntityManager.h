#pragma once

#include "model/Entity.h"

class Tank;

// Creates entities.
struct EntityManager {
	// Returns null when Create fails.
	template <class T>
	static Owned<T> CreateEntityCommon(const EntityCreateCtx &ctx)
	{
		Owned<T> entity = MakeOwned<T>();
		return entity->Create(ctx) ? std::move(entity) : nullptr;
	}
	// Creates a hero; null when there is none with the context's id. With bAutoCreateGameObj, the figure of his skin
	// replaces the context's object.
	static Owned<Tank> CreateTank(EntityCreateCtx ctx, bool bAutoCreateGameObj);
};
