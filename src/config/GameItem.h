#pragma once

#include "engine/Ref.h"
#include "records/qv_shop.h"

class Object;

// An item and its amount, for a cell that shows both.
struct GameItem {
	RecordRef<QVGame::EquipItem> equipItem; // either this or itemData is set, if the tables have such a thing
	RecordRef<QVGame::ItemItem> itemData;
	int Count = 0;
	int type = 0;   // the kind of the award that the item comes from
	int propId = 0; // the number of a counter in lists of awards, or 0
	Ref<Object> mObj;

	int ID() const { return itemData ? itemData->mID : equipItem ? equipItem->mID : 0; }
};
