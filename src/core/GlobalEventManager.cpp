#include "core/GlobalEventManager.h"

DESCRIBE(GlobalEventManager)

GlobalEventManager &GlobalEventManager::SubscribeEvent(int iEventID, EventNotify fun)
{
	auto &listeners = mEventServerArray.at(iEventID);
	listeners.Remove(fun);
	listeners.Add(std::move(fun));
	return *this;
}

GlobalEventManager &GlobalEventManager::UnSubscribeEvent(int iEventID, const EventNotify &fun)
{
	mEventServerArray.at(iEventID).Remove(fun);
	return *this;
}

void GlobalEventManager::SetEvent(int iEventID, const Value &args)
{
	mEventServerArray.at(iEventID).Raise(iEventID, args);
}

void GlobalEventManager::OnDestroyed()
{
	for (auto &listeners : mEventServerArray)
		listeners.Clear();
}
