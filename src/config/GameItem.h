#pragma once

#include "engine/Ref.h"
#include "records/qv_shop.h"

class Object;

// An item and its amount, for a cell that shows both.
struct GameItem {
	// One of these two rows is set, or neither when the tables lack the item.
	RecordRef<QVGame::EquipItem> equipItem;
	RecordRef<QVGame::ItemItem> itemData;
	int Count = 0;
	int type = 0;   // the kind of the award that the item comes from
	int propId = 0; // the number of a counter in lists of awards, or 0
	Ref<Object> mObj;

	int ID() const { return itemData ? itemData->mID : equipItem ? equipItem->mID : 0; }
};
