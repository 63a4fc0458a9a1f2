#include "core/GlobalEventManager.h"

#include "engine/Guard.h"

DESCRIBE(GlobalEventManager)

GlobalEventManager &GlobalEventManager::SubscribeEvent(int iEventID, EventNotify fun)
{
	auto &listeners = mEventServerArray.at(iEventID);
	listeners.Remove(fun);
	listeners.Add(std::move(fun));
	return *this;
}

GlobalEventManager &GlobalEventManager::SubscribeEvent(const EventListener &one)
{
	return SubscribeEvent(one.event, one.notify);
}

GlobalEventManager &GlobalEventManager::UnSubscribeEvent(const EventListener &one)
{
	return UnSubscribeEvent(one.event, one.notify);
}

GlobalEventManager &GlobalEventManager::UnSubscribeEvent(int iEventID, const EventNotify &fun)
{
	mEventServerArray.at(iEventID).Remove(fun);
	return *this;
}

void GlobalEventManager::Raise(int event, const Value &args)
{
	mEventServerArray.at(event).ForEach([&](const EventNotify &listener) {
		if (listener.HasLostOwner()) // destroyed in this frame, perhaps with other objects that it would use
			return;
		const AnyRef owner = listener.Owner();
		try {
			listener(event, args);
		} catch (...) { // looked up only after a failure: a tap calls thousands of listeners
			Guard(dynamic_cast<const Component *>(owner.Find()), "hearing of an event", [] { throw; });
		}
	});
}

void GlobalEventManager::OnDestroyed()
{
	for (auto &listeners : mEventServerArray)
		listeners.Clear();
}
