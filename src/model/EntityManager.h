#pragma once

#include "model/Entity.h"

class Tank;

// Makes entities.
struct EntityManager {
	// None when its data cannot be made.
	template <class T>
	static Owned<T> CreateEntityCommon(const EntityCreateCtx &ctx)
	{
		Owned<T> entity = MakeOwned<T>();
		return entity->Create(ctx) ? std::move(entity) : nullptr;
	}
	// None when there is no such hero. He is bound to an object that the context names, or to the figure of his looks.
	static Owned<Tank> CreateTank(EntityCreateCtx ctx, bool bAutoCreateGameObj);
};
