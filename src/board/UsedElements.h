#pragma once

#include "config/AwardList.h"
#include "engine/Math.h"
#include "garden/MapMode.h"

struct Cell;

namespace GSProto {
struct CMD_ITEMBAG_SC;
struct CMD_USEBLOCKID_SC;
}

// What EVENT_MAP_EDIT_RESOURCE_COLLECT carries: something that a used element has given, and where.
struct EventArgs_ResourceCollectInfo {
	Award award;
	Vec3 pos;
};

// Exchanges that the server carries out: elements are used up for diamonds and items in the bag, and some items in the
// bag become elements.
namespace usedElements {
// If the server refuses, the element comes back.
void Use(int element, Cell cell);

// An element in the bag, and the map that it is for: "0#2#601" is element 601 for the home map.
struct InBag {
	int element = 0; // 0: it is something else
	eMapMode mode = eMM_MainGame;
};
InBag FindInBag(int item);

// The server's answers. What an element has given flies from where it lay; what comes out of the bag floats above its
// map, where the player looks, perhaps on his next visit.
void Hear(const GSProto::CMD_USEBLOCKID_SC &answer);
void Hear(const GSProto::CMD_ITEMBAG_SC &answer);
}
