#pragma once

#include "engine/Ref.h"
#include "records/qv_shop.h"

class Object;

// An item and how many of it, for a cell that shows both.
struct GameItem {
	RecordRef<QVGame::EquipItem> equipItem; // one of the two, as far as the tables know it
	RecordRef<QVGame::ItemItem> itemData;
	int Count = 0;
	int type = 0;   // of the award that it comes from
	int propId = 0; // the counter, when it is one
	Ref<Object> mObj;

	int ID() const { return itemData ? itemData->mID : equipItem ? equipItem->mID : 0; }
};
