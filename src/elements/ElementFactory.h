#pragma once

#include "config/TableOwner.h"
#include "engine/Math.h"
#include "records/qv_board.h"

// Everything that can stand on the board.
class ElementFactory : public TableOwner<ElementFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::ElementItem> &ElementItem(int id) const { return mElementDic.Find(id); }
	// A building that takes orders, or one of its states: what the production table names.
	bool isElementShopID(int id) const;

	// Gives an element to the board, from a place on it.
	static void SendElementToMap(int blockId, Vec3 worldPosition);

private:
	ConfigTable<QVGame::Element, &QVGame::ElementItem::mBlockID> mElementDic;
	ConfigTable<QVGame::NoticeBox> mNoticeBoxDic;
	ConfigTable<QVGame::ElementProduce> mElementProduceDic;
	ConfigTable<QVGame::ParkRewards> mParkRewardsDic;
	ConfigTable<QVGame::PetRewards> mPetRewardsDic;
};
