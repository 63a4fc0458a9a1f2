#pragma once

#include "config/ShopItemInfo.h"
#include "model/Entity.h"
#include "model/EquipInfo.h"
#include "records/gs_shared.h"
#include "windows/ClickAnswer.h"

#include <vector>

using ShopItemRef = RecordRef<ShopItemInfo>;
using CostList = std::vector<GSProto::AwardUnit>;

// The player's bag: what he owns and has not put on the board yet. Every account from the server replaces its whole
// content, so the game need not subtract what is used.
class BagSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	// Return the count of an item, or its row, by the item's id or by the row's unique number. If several rows fit, the
	// first one counts; if there is none, 0 or null.
	int GetSameItemCount(int iItemID) const;
	ShopItemRef GetItemInfo(int iItemID) const;
	ShopItemRef GetItemInfoByUUID(int iUUID) const;
	// Returns the row of an item in the bag of the player who is signed in.
	static ShopItemRef GetBagItemInfo(int iItemID);
	const std::vector<ShopItemRef> &GetItemInfoList() const { return mShopItemInfoList; }
	// Return all rows of a kind: the first by GSProto::enShopItemType, the second only items, by GSProto::enItemType.
	std::vector<ShopItemRef> GetShopItemInfoListByShopType(int type) const;
	std::vector<ShopItemRef> GetShopItemInfoListByType(int type) const;

	// Return the equipment that a hero can wear at a place. The first returns what lies in the bag, in no special
	// order; the second sorts that, the best first, and adds what other heroes wear there.
	std::vector<EquipRef> GetWearEquipInfoListInBag(int iRoleUUID, int pos) const;
	std::vector<EquipRef> GetWearEquipInfoList(int iRoleUUID, int pos) const;
	// Return all equipment of a quality for a place and a kind of hero, in the bag and worn; and whether there is any.
	std::vector<EquipRef> GetMaterialEquipList(int iQulity, int pos, int tendency) const;
	bool isHaveEquip(int iQulity, int pos, int tendency) const;

	void SetBagContiner(std::vector<ShopItemRef> shopItemInfoList);
	// Sets the count of an item until the next account comes.
	void ChangeBagItemCount(int iID, int iCount);
	// Sets how many pieces of an item are sold for one price.
	void ModifyBagContiner(const ShopItemInfo &shopItemInfo);

	// Sells or uses things (GSProto::enITEMBAGType). EVENT_ITEMBAG is raised when it is done.
	static void SendBagItemInfo(
		int itemID, int num, int type, const std::vector<RecordRef<GSProto::ItemInfo>> &itemInfoList = {});
	// Forges equipment. EVENT_TUVO_COMPOSE_EQUIPMENT is raised when it is done.
	static void SendBlacksmithRequest(int iEquipTargetID, int iEquipSrcIndex, int iTankUUID, int type);

	// Pays a price. What the player lacks is added to needCostList, and a message box offers it for diamonds. The
	// callback gets enType_YES when the price is paid, and must hand over what was bought within the same call.
	static void isCostAssets(
		const CostList &costList, CostList &needCostList, int &NeedDimamond, const OnEventCallBack &callback);
	// Returns whether some missing thing cannot be bought with diamonds. The player is then told that he has too little
	// of it.
	static bool IsUnsold(const CostList &missing);
	// Tells the player that he has too little of something; iLocID is the number of the text with its name. For energy,
	// also opens the store.
	static void NotEnoughAssetTip(int iLocID);

private:
	void OnBagSystemRecvPackage(const GSProto::SCMessage &message);
	void OnItemBag(const GSProto::SCMessage &message);
	static void OpenShopPack(const GSProto::ItemInfo &used);

	std::vector<ShopItemRef> mShopItemInfoList;
};
