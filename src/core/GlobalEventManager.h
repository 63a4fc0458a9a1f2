#pragma once

#include "core/GlobalEventDef.h"
#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"
#include "engine/Value.h"

#include <array>

// Hears of an event by its number, with whatever it carries.
using EventNotify = Handler<int, const Value &>;

// An event and who hears of it. What the operation takes is what the event carries, or nothing.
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

// The one event bus. Whoever changes something says so here, and the open screens, the board and the managers that
// care follow:
//
//     events.SubscribeEvent(EVENT_PET_EVENT, Bind<&UILogin::HandlePetEvent>(this));
//     events.SetEvent(EVENT_PET_EVENT, EventArgs_PetEventInfo{PetEvent_Appear, place, pet});
//     void UILogin::HandlePetEvent(const EventArgs_PetEventInfo &news);
//
// A listener that has been destroyed is not called any more. An id outside the events is a std::out_of_range.
class GlobalEventManager : public QVMonoSignleton<GlobalEventManager> {
public:
	// Listens from the next raise on, after all others. Subscribing again only moves a listener to the end.
	GlobalEventManager &SubscribeEvent(int iEventID, EventNotify fun);
	GlobalEventManager &SubscribeEvent(const EventListener &one);
	template <class Cargo, auto Operation>
	GlobalEventManager &SubscribeEvent(GlobalEventDef<Cargo> event, const Bound<Operation> &listener)
	{
		return SubscribeEvent(EventListener(event, listener));
	}

	// One that does not listen is no error.
	GlobalEventManager &UnSubscribeEvent(int iEventID, const EventNotify &fun);
	GlobalEventManager &UnSubscribeEvent(const EventListener &one);
	template <class Cargo, auto Operation>
	GlobalEventManager &UnSubscribeEvent(GlobalEventDef<Cargo> event, const Bound<Operation> &listener)
	{
		return UnSubscribeEvent(EventListener(event, listener));
	}

	// Calls all listeners before it returns. One that fails is logged, and the others still hear.
	template <class Cargo>
	void SetEvent(GlobalEventDef<Cargo> event, const std::type_identity_t<Cargo> &args)
	{
		Raise(event.id, args);
	}
	void SetEvent(GlobalEventDef<> event) { Raise(event.id, {}); }
	// By a number that is only known now. A listener who expects something else fails.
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
