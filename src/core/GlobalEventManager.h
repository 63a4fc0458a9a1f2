#pragma once

#include "core/GlobalEventDef.h"
#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"
#include "engine/Value.h"

#include <array>

// The type of a listener: gets the number of the event, and what the event carries.
using EventNotify = Handler<int, const Value &>;

// An event with one listener. The listener's function takes what the event carries, or nothing.
struct EventListener {
	template <class Cargo, auto Operation>
	EventListener(GlobalEventDef<Cargo> event, const Bound<Operation> &listener)
		: event(event), notify(listener.owner, listener.owner, &Hear<Cargo, Operation>)
	{
	}

	int event;
	EventNotify notify;

private:
	template <class Cargo, auto Operation>
	static void Hear(void *object, int, const Value &args);
};

// The game's event bus. Whoever changes something raises an event, and the open screens, the board and the managers
// that have subscribed react to it:
//
//     events.SubscribeEvent(EVENT_PET_EVENT, Bind<&UILogin::HandlePetEvent>(this));
//     events.SetEvent(EVENT_PET_EVENT, EventArgs_PetEventInfo{PetEvent_Appear, place, pet});
//     void UILogin::HandlePetEvent(const EventArgs_PetEventInfo &news);
//
// A listener that has been destroyed is not called any more. An id outside the events throws std::out_of_range.
class GlobalEventManager : public QVMonoSignleton<GlobalEventManager> {
public:
	// Adds a listener after all others; it is called from the next raise on. Subscribing it again only moves it to the
	// end.
	GlobalEventManager &SubscribeEvent(int iEventID, EventNotify fun);
	GlobalEventManager &SubscribeEvent(const EventListener &one);
	template <class Cargo, auto Operation>
	GlobalEventManager &SubscribeEvent(GlobalEventDef<Cargo> event, const Bound<Operation> &listener)
	{
		return SubscribeEvent(EventListener(event, listener));
	}

	// Removes a listener. Nothing happens when it is not subscribed.
	GlobalEventManager &UnSubscribeEvent(int iEventID, const EventNotify &fun);
	GlobalEventManager &UnSubscribeEvent(const EventListener &one);
	template <class Cargo, auto Operation>
	GlobalEventManager &UnSubscribeEvent(GlobalEventDef<Cargo> event, const Bound<Operation> &listener)
	{
		return UnSubscribeEvent(EventListener(event, listener));
	}

	// Raises an event: calls all listeners before it returns. When one throws, the error is logged, and the others are
	// still called.
	template <class Cargo>
	void SetEvent(GlobalEventDef<Cargo> event, const std::type_identity_t<Cargo> &args)
	{
		Raise(event.id, args);
	}
	void SetEvent(GlobalEventDef<> event) { Raise(event.id, {}); }
	// Raises an event whose number is only known at run time. A listener that expects other arguments fails, and is
	// logged.
	void SetEvent(std::same_as<int> auto iEventID, const Value &args = {}) { Raise(iEventID, args); }

protected:
	void OnDestroyed() override;

private:
	void Raise(int event, const Value &args);

	std::array<Multicast<int, const Value &>, EVENT_GLOBAL_END> mEventServerArray;

	DESCRIBED(GlobalEventManager, Component)
};

// Raises an event.
template <class Cargo>
void Tell(GlobalEventDef<Cargo> event, const std::type_identity_t<Cargo> &args)
{
	GlobalEventManager::GetInstance().SetEvent(event, args);
}
inline void Tell(GlobalEventDef<> event)
{
	GlobalEventManager::GetInstance().SetEvent(event);
}

template <class Cargo>
decltype(auto) CargoOf(const Value &args)
{
	if constexpr (std::derived_from<Cargo, AnyRef>) {
		return args.AsRef<typename Cargo::Target>();
	} else {
		const Cargo *cargo = args.As<Cargo>();
		if (!cargo)
			throw std::invalid_argument("the event carries something else");
		return *cargo;
	}
}

template <class Cargo, auto Operation>
void EventListener::Hear(void *object, int, const Value &args)
{
	constexpr auto call = &Bound<Operation>::Call;
	if constexpr (std::invocable<decltype(call), void *>) {
		call(object);
	} else {
		static_assert(std::invocable<decltype(call), void *, const Cargo &>, "the event carries something else");
		call(object, CargoOf<Cargo>(args));
	}
}
