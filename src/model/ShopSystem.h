#pragma once

#include "model/Entity.h"
#include "records/gs_economy.h"

#include <map>
#include <string>
#include <vector>

// What EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH carries: something was bought, or diamonds were exchanged.
struct EventArgs_Buy_ShopItem_Finish {
	static constexpr int enVornShopItemType_VAULT = 14; // an exchange of diamonds

	int mShopID = 0;
	int shopType = 0; // GSProto::enShopItemType, or the above
	RecordRef<GSProto::AccountAssets> assets;
	int command = 0;
	int gameRule = 0;
	int leftCount = 0;
	std::vector<RecordRef<GSProto::AwardUnit>> awardUnit;
	int elementID = 0;
};

// What EVENT_BUY_PRODUCT_FINISH carries: something was bought for real money, or not.
struct EventArgs_Buy_Product_Finish {
	std::string mProductID;
	bool bIsOk = false;
};

// Buys for the player. What a price is taken from, and what an award goes to, is ShopFactory's part.
class ShopSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	// A row of the shop; what it costs has been taken already. With a list, all rows in it.
	static void SendBuyShopItemRequest(int iShopID, int iChestColumn = 0, int iBuyCount = 0,
		const std::string &strCost = "", const std::vector<RecordRef<GSProto::ShopItemInfo>> &iShopItemInfoList = {});
	// Those are sold out, and shall come back.
	static void SendRemoveShopItemList(const std::vector<int> &reMoveIDList);
	// Diamonds that the player gains, or loses when it is negative. The server keeps them, and answers with the new
	// figure and the key. When the connection is lost before that, it is asked again after the next sign-in; by the key
	// it knows what it has done already.
	static void SendChangeDiamondRequest(int iDiamondChange, int iMessageID = NewExchangeKey());
	static int NewExchangeKey();
	// Another player has signed in.
	void ForgetExchanges() { mUnanswered.clear(); }
	static void SendElementChangeItemRequest(int iDiamondToGoldItemID, int change, int blockid, int iMessageID);

	// For real money. EVENT_BUY_PRODUCT_FINISH tells how it ends, perhaps much later.
	static void BuyProduct(const std::string &strStoreID);
	// Offers the extra pack of diamonds, once a day at most.
	static void OpenExtraDiamondGift();

private:
	void OnShopSystemRecvPackage(const GSProto::SCMessage &message);
	void OnBuyShopItem(const GSProto::CMD_BUY_SHOPITEM_SC &answer);
	static void ShowChestContent(const GSProto::CMD_BUY_SHOPITEM_SC &answer);
	void OnExchange(const GSProto::CMD_EXCHANGE_SOMETHING_SC &answer);
	void OnBuyProduct(const GSProto::CMD_BUY_PRODUCT_SC &answer);
	void AskAgain();

	struct DiamondChange {
		int amount;
		bool isLost = false; // asked before the last sign-in
	};
	std::map<int, DiamondChange> mUnanswered; // by their keys
};
