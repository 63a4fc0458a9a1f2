#pragma once

#include "config/StepList.h"
#include "config/TableOwner.h"
#include "engine/Math.h"
#include "records/gs_shared.h"
#include "records/qv_board.h"
#include "records/qv_element.h"

#include <string>
#include <vector>

// What EVENT_TUVO_UITOMAP_ELEMENT carries.
struct EventArgs_UI2Map_element {
	int blockId = 0;
	Vec3 worldPosition{0}; // the origin means none
};

// Everything that can stand on the board: what an element becomes, what it does there and what it is called stands in
// its row, and every rule reads it from there. Ids above 100000 are a kind and a count (see elementId); rows belong to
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
	// Whether it is a discovery that the player has to make.
	bool IsBeNewFound(int id) const { return KindItem(id).mbNewFound == 1; }

	// The elements that bring at least `count` of an item into the bag when tapped; none if no element brings it.
	std::vector<GSProto::AwardUnit> ElementsWith(int item, int count) const;

	// What workers can do with it.
	bool IsCollectable(int id) const;
	bool IsBuildable(int id) const;
	bool IsTuvoCanDoActionBuildOrCollect(int id) const { return IsCollectable(id) || IsBuildable(id); }

	// The sound when a worker begins with it; some elements sound different on the activity maps.
	std::string GetBeActionTargetSFX(int id, int skinId) const;

	// The rows of a type, in the order of the table; and those of a series, with a list for each of its types.
	std::vector<RecordRef<QVGame::ElementItem>> GetElementItemListByType(int type) const;
	std::vector<std::vector<RecordRef<QVGame::ElementItem>>> GetElementItemListBySeriesType(int series) const;

	// Buildings that take orders. Each is three elements: it waits, it cooks, it has finished.
	bool isElementShopID(int id) const { return ElementShopProducer(id) != 0; }
	int ElementShopProducer(int id) const; // the first of the three; 0 for all other elements
	bool isOrderElement(int id) const { return bool(ElementProduceItem(id)); }
	// The orders of a building, found by any of its elements; the number of its first order, or 0; and the orders of
	// all buildings.
	std::vector<RecordRef<QVGame::ElementProduceItem>> ElementProduceItemList(int id) const;
	int ElementProduceIByShopItem(int id) const;
	const std::vector<RecordRef<QVGame::ElementProduceItem>> &ElementProduceItemList() const
	{
		return mElementProduceDic.Rows();
	}
	std::vector<RecordRef<QVGame::ElementProduceItem>> GetUnLockElementProduceListByLevel(int level) const;
	std::vector<int> ShopOrderIDs() const; // the first elements of all such buildings

	// Landscapes and habitats grow by the points in their count.
	StepProgress GetParkRewardsLevelExp(int id) const;
	// What is given for all levels that were completed between the two.
	std::vector<GSProto::AwardUnit> GetParkRewardsByExp(int beforeId, int afterId) const;
	bool isHabitat(int id) const;

	// Pets grow by what they are fed.
	struct PetLevel {
		int level = 0; // from 1
		int exp = 0;   // within it
		int need = 0;
		RecordRef<QVGame::PetRewardsItem> row;
	};
	PetLevel GetPetLevel(int petId, int exp) const;
	RecordRef<QVGame::PetRewardsItem> PetRewardsItem(int petId, int level) const;
	std::vector<int> PetIDList() const;
	int PetNoticeID(int petId) const; // the text about it; 0 when there is none

	// For a window over the board that gives the player an element. It floats in a bubble to the middle of the view,
	// from worldPosition if that is given.
	static void SendElementToMap(int id, Vec3 worldPosition = Vec3(0));

private:
	ConfigTable<QVGame::Element, &QVGame::ElementItem::mBlockID> mElementDic;
	ConfigTable<QVGame::NoticeBox> mNoticeBoxDic;
	ConfigTable<QVGame::ElementProduce> mElementProduceDic;
	ConfigTable<QVGame::ParkRewards> mParkRewardsDic;
	ConfigTable<QVGame::PetRewards> mPetRewardsDic;
};
