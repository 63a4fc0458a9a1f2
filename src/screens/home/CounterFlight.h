#pragma once

#include "engine/Handler.h"
#include "engine/Math.h"
#include "engine/Ref.h"
#include "garden/BoardCounters.h"

#include <bitset>
#include <functional>

class Object;
struct EventArgs_ResourceCollectInfo;
namespace QVGame {
struct ItemItem;
}

// What both screens over the boards do when the player gains something: a number rises where it happened, and icons fly
// from there to the counter.
namespace counterFlight {
struct Gain {
	ePropId counter;
	int amount = 0;
	Vec3 place{0}; // on the screens
	bool hasNumber = false;
};
// Returns the gain that EVENT_UI_PROPERTY_REFRESH reports. If its amount is 0, nothing flies, and the counter is only
// redrawn.
Gain Read(const EventArgs_UIPropertyRefresh &args);

void ShowNumber(const Gain &gain, float delay);
// Makes icons with the picture of the counter fly to it. If the counter has no picture, nothing flies.
void Fly(const Gain &gain, Vec3 target, Ref<Object> counter, Handler<Object &> landed);

// Whether icons are in the air, or wait in a window of rewards to fly.
bool IsAnyToCome();

// The counters of a screen that have changed since they were drawn. A loss is drawn at once, a gain when no icons are
// in the air any more: until then, each icon adds its share as it lands.
class Undrawn {
public:
	void Add(const EventArgs_UIPropertyRefresh &change);
	// Called once a frame.
	void Draw(const std::function<void(ePropId)> &draw);

private:
	std::bitset<eP_Num> mChanged, mFallen;
};

// Shows what a used element has given (EVENT_MAP_EDIT_RESOURCE_COLLECT): diamonds fly to their counter, items to the
// button that leads to where they are used, which then hops. `doorOf` returns that button.
void FlyCollected(
	const EventArgs_ResourceCollectInfo &gift, const std::function<Ref<Object>(const QVGame::ItemItem &)> &doorOf);
}
