#pragma once

#include "config/AwardList.h"
#include "engine/Math.h"
#include "garden/MapMode.h"

struct Cell;

namespace GSProto {
struct CMD_ITEMBAG_SC;
struct CMD_USEBLOCKID_SC;
}

// What EVENT_MAP_EDIT_RESOURCE_COLLECT carries: something that the server has given for an element, and the place of
// that element.
struct EventArgs_ResourceCollectInfo {
	Award award;
	Vec3 pos;
};

// Exchanges that the server carries out: elements are used up for diamonds and items in the bag, and some items in the
// bag become elements.
namespace usedElements {
// Asks the server for what an element's row promises in exchange for it. The caller removes the element; if the server
// refuses, it comes back.
void Use(int element, Cell cell);

// An element in the bag, and the map that it is for. The table has "0#2#601" for element 601 and the home map.
struct InBag {
	int element = 0; // 0 for items that are no element
	eMapMode mode = eMM_MainGame;
};
InBag FindInBag(int item);

// Handle the server's answers. What an element has given flies up from where the element was. An element from the bag
// appears in a bubble over its own map, at the next visit if the player is on another one.
void Hear(const GSProto::CMD_USEBLOCKID_SC &answer);
void Hear(const GSProto::CMD_ITEMBAG_SC &answer);
}
