#pragma once

#include "config/StepList.h"
#include "config/TableOwner.h"
#include "engine/Math.h"
#include "records/gs_shared.h"
#include "records/qv_board.h"
#include "records/qv_element.h"

#include <string>
#include <vector>

// What EVENT_TUVO_UITOMAP_ELEMENT carries: an element that a window gives to the player, and the place from which it
// flies onto the board.
struct EventArgs_UI2Map_element {
	int blockId = 0;
	Vec3 worldPosition{0}; // the origin means none
};

// The tables of all elements. An element's row says what it becomes, what it does on the board and what it is called,
// and all rules read it from there. Ids above 100000 consist of a kind and a count (see elementId); the row belongs to
// the kind.
class ElementFactory : public TableOwner<ElementFactory> {
public:
	void Initlize();

	// Rows by their number; null when there is no such row.
	const RecordRef<QVGame::ElementItem> &ElementItem(int id) const { return mElementDic.Find(id); }
	const RecordRef<QVGame::NoticeBoxItem> &NoticeBoxItem(int id) const { return mNoticeBoxDic.Find(id); }
	const RecordRef<QVGame::ElementProduceItem> &ElementProduceItem(int id) const
	{
		return mElementProduceDic.Find(id);
	}
	const RecordRef<QVGame::ParkRewardsItem> &ParkRewardsItem(int id) const { return mParkRewardsDic.Find(id); }
	// The row of an element, whatever its count. An unknown element gets an empty row, so it does nothing.
	const QVGame::ElementItem &KindItem(int id) const;

	bool IsCanCombine(int id) const;
	// Whether the element counts as a discovery when the player gets it for the first time.
	bool IsBeNewFound(int id) const { return KindItem(id).mbNewFound == 1; }

	// The elements that bring at least `count` of an item into the bag when tapped; none if no element brings it.
	std::vector<GSProto::AwardUnit> ElementsWith(int item, int count) const;

	// Whether small workers can gather from the element, or build on it.
	bool IsCollectable(int id) const;
	bool IsBuildable(int id) const;
	bool IsTuvoCanDoActionBuildOrCollect(int id) const { return IsCollectable(id) || IsBuildable(id); }

	// The sound of a worker who begins to work on the element; some elements sound different on the activity maps.
	std::string GetBeActionTargetSFX(int id, int skinId) const;

	// The rows of a type, in the order of the table.
	std::vector<RecordRef<QVGame::ElementItem>> GetElementItemListByType(int type) const;
	// The rows of a series, with a list for each of its types.
	std::vector<std::vector<RecordRef<QVGame::ElementItem>>> GetElementItemListBySeriesType(int series) const;

	// Buildings that take orders. Each building has three elements: one while it waits, one while it works at an order,
	// and one when it has finished.
	bool isElementShopID(int id) const { return ElementShopProducer(id) != 0; }
	int ElementShopProducer(int id) const; // the first of the three; 0 for all other elements
	bool isOrderElement(int id) const { return bool(ElementProduceItem(id)); }
	// The orders of a building, found by any of its three elements.
	std::vector<RecordRef<QVGame::ElementProduceItem>> ElementProduceItemList(int id) const;
	// The number of the building's first order, or 0.
	int ElementProduceIByShopItem(int id) const;
	// The orders of all buildings.
	const std::vector<RecordRef<QVGame::ElementProduceItem>> &ElementProduceItemList() const
	{
		return mElementProduceDic.Rows();
	}
	std::vector<RecordRef<QVGame::ElementProduceItem>> GetUnLockElementProduceListByLevel(int level) const;
	std::vector<int> ShopOrderIDs() const; // the first element of each building that takes orders

	// How far a landscape or a habitat has grown. It grows by the points in its count.
	StepProgress GetParkRewardsLevelExp(int id) const;
	// The rewards for all levels that a landscape has completed between these two states of its element.
	std::vector<GSProto::AwardUnit> GetParkRewardsByExp(int beforeId, int afterId) const;
	bool isHabitat(int id) const;

	// The level of a pet. A pet gains experience by gathering.
	struct PetLevel {
		int level = 0; // from 1
		int exp = 0;   // points within this level
		int need = 0;
		RecordRef<QVGame::PetRewardsItem> row;
	};
	PetLevel GetPetLevel(int petId, int exp) const;
	RecordRef<QVGame::PetRewardsItem> PetRewardsItem(int petId, int level) const;
	std::vector<int> PetIDList() const;
	int PetNoticeID(int petId) const; // the number of the notice that explains the pet; 0 when there is none

	// Gives the player an element from a window over the board. It appears in a bubble in the middle of the view, or
	// flies there from worldPosition if that is given.
	static void SendElementToMap(int id, Vec3 worldPosition = Vec3(0));

private:
	ConfigTable<QVGame::Element, &QVGame::ElementItem::mBlockID> mElementDic;
	ConfigTable<QVGame::NoticeBox> mNoticeBoxDic;
	ConfigTable<QVGame::ElementProduce> mElementProduceDic;
	ConfigTable<QVGame::ParkRewards> mParkRewardsDic;
	ConfigTable<QVGame::PetRewards> mPetRewardsDic;
};
