#include "model/Entity.h"

#include "engine/Log.h"
#include "engine/Object.h"
#include "net/PBNetworkWrapper.h"

bool EntitySubSystem::Create(Entity &master, const Value &)
{
	mMaster = master;
	return true;
}

void EntitySubSystem::Release()
{
	PBNetworkWrapper::mRecvEvent.Remove(mReceive);
	mMaster = nullptr;
}

void EntitySubSystem::Listen(Handler<const GSProto::SCMessage &> handler)
{
	PBNetworkWrapper::mRecvEvent.Remove(mReceive);
	mReceive = std::move(handler);
	PBNetworkWrapper::mRecvEvent.Add(mReceive);
}

bool Entity::Create(const EntityCreateCtx &createCtx)
{
	mBindGameObject = createCtx.mBindObj;
	InitSubSystem(createCtx);
	for (const auto &system : mSubSystemList)
		system->CreateComplete();
	return true;
}

void Entity::InitSubSystem(const EntityCreateCtx &createCtx)
{
	for (const SubSystemType &type : GetSubSystemList()) {
		auto context = createCtx.mSubSystemCreateCtx.find(type.id);
		Owned<EntitySubSystem> system = type.make();
		if (!system->Create(*this, context == createCtx.mSubSystemCreateCtx.end() ? Value() : context->second))
			LogError(std::string("a system begins without its data: ") + type.id.name());
		mSubSystemList.push_back(std::move(system));
	}
}

void Entity::Release()
{
	for (const auto &system : mSubSystemList)
		system->Release();
}

EntityCreateCtx Entity::PackCreateCtx() const
{
	EntityCreateCtx packed;
	for (const auto &system : mSubSystemList) {
		const auto &known = *system;
		if (Value context = system->PackCreateCtx(); !context.IsNone())
			packed.mSubSystemCreateCtx[typeid(known)] = context;
	}
	return packed;
}
