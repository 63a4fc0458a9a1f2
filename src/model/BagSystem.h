#pragma once

#include "config/ShopItemInfo.h"
#include "model/Entity.h"
#include "model/EquipInfo.h"
#include "records/gs_shared.h"
#include "windows/ClickAnswer.h"

#include <vector>

using ShopItemRef = RecordRef<ShopItemInfo>;
using CostList = std::vector<GSProto::AwardUnit>;

// What the player owns and has not put on the board yet. Every account from the server replaces the whole bag, so the
// game does not count down what is used.
class BagSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	// Rows are found by their item; if several have it, the first one counts. 0 or null when there is none.
	int GetSameItemCount(int iItemID) const;
	ShopItemRef GetItemInfo(int iItemID) const;
	ShopItemRef GetItemInfoByUUID(int iUUID) const;
	// In the bag of the player who is signed in.
	static ShopItemRef GetBagItemInfo(int iItemID);
	const std::vector<ShopItemRef> &GetItemInfoList() const { return mShopItemInfoList; }
	// Of one kind: GSProto::enShopItemType, or for items GSProto::enItemType.
	std::vector<ShopItemRef> GetShopItemInfoListByShopType(int type) const;
	std::vector<ShopItemRef> GetShopItemInfoListByType(int type) const;

	// Equipment that a hero can wear at a place: what is in the bag, or also what other heroes wear there, the best of
	// the bag first.
	std::vector<EquipRef> GetWearEquipInfoListInBag(int iRoleUUID, int pos) const;
	std::vector<EquipRef> GetWearEquipInfoList(int iRoleUUID, int pos) const;
	// All equipment of a quality for a place and a kind of hero, in the bag and worn.
	std::vector<EquipRef> GetMaterialEquipList(int iQulity, int pos, int tendency) const;
	bool isHaveEquip(int iQulity, int pos, int tendency) const;

	void SetBagContiner(std::vector<ShopItemRef> shopItemInfoList);
	// Sets the count of an item until the next account comes.
	void ChangeBagItemCount(int iID, int iCount);
	// Sets how many pieces of an item are sold for one price.
	void ModifyBagContiner(const ShopItemInfo &shopItemInfo);

	// Sells or uses things: GSProto::enITEMBAGType. EVENT_ITEMBAG tells when it is done.
	static void SendBagItemInfo(
		int itemID, int num, int type, const std::vector<RecordRef<GSProto::ItemInfo>> &itemInfoList = {});
	static void SendBlacksmithRequest(int iEquipTargetID, int iEquipSrcIndex, int iTankUUID, int type);

	// Takes a price. What is missing of it is added to needCostList, and a box offers it for diamonds. When the
	// callback gets a yes, the price is paid, and it has to give what it was for in the same call.
	static void isCostAssets(
		const CostList &costList, CostList &needCostList, int &NeedDimamond, const OnEventCallBack &callback);
	// Whether one of these cannot be had for diamonds either. Then the player is told that he has too little of it.
	static bool IsUnsold(const CostList &missing);
	// Tells the player that he has too little of something; iLocID is the text with its name. For energy, the store
	// opens, too.
	static void NotEnoughAssetTip(int iLocID);

private:
	void OnBagSystemRecvPackage(const GSProto::SCMessage &message);
	void OnItemBag(const GSProto::SCMessage &message);
	static void OpenShopPack(const GSProto::ItemInfo &used);

	std::vector<ShopItemRef> mShopItemInfoList;
};
