#pragma once

#include "core/GlobalEventDef.h"
#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"
#include "engine/Value.h"

#include <array>

// Hears of an event: which one, and what the raiser has put in, which may be none.
using EventNotify = Handler<int, const Value &>;

// The one event bus. Whoever changes something says so here, and the open screens, the board and the managers that
// care follow:
//
//     GlobalEventManager::GetInstance().SubscribeEvent(EVENT_LEVEL_CHANGE, Bind<&CoinInfoPanel::OnLevel>(this));
//     GlobalEventManager::GetInstance().SetEvent(EVENT_LEVEL_CHANGE, level);
//
// A listener that has been destroyed is not called any more. An id outside the events is a std::out_of_range.
class GlobalEventManager : public QVMonoSignleton<GlobalEventManager> {
public:
	// Listens from the next raise on, after all others. Subscribing again only moves a listener to the end.
	GlobalEventManager &SubscribeEvent(int iEventID, EventNotify fun);
	// One that does not listen is no error.
	GlobalEventManager &UnSubscribeEvent(int iEventID, const EventNotify &fun);
	// Calls all listeners before it returns. One that fails ends the raise, and the raiser hears of it.
	void SetEvent(int iEventID, const Value &args = {});

protected:
	void OnDestroyed() override;

private:
	std::array<Multicast<int, const Value &>, EVENT_GLOBAL_END> mEventServerArray;

	DESCRIBED(GlobalEventManager, Component)
};
