#pragma once

#include "engine/Math.h"
#include "model/Entity.h"
#include "records/gs_economy.h"

#include <string>
#include <vector>

struct Deal;
struct ServerAnswer;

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

// What the shops of the battle modes have: EVENT_SHOP_QUERY_REFRESH, EVENT_SHOP_QUERY_EVERYDAY_REFRESH,
// EVENT_TUVO_SHOP_QUERY_REFRESH.
struct EventArgs_ShopRefresh {
	std::vector<RecordRef<GSProto::StoreItem>> data;
};
struct EventArgs_ShopEveryDayRefresh {
	RecordRef<GSProto::CMD_QUERY_EVERYDAY_SHOP_SC> data;
};
struct EventArgs_ShopSpecialRefresh {
	RecordRef<GSProto::CMD_QUERY_SPECIAL_SHOP_SC> data;
};

// Buys for the player. What a price is taken from, and what an award goes to, is ShopFactory's part.
class ShopSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	// A row of the shop; what it costs has been taken already. With a list, all rows in it.
	static void SendBuyShopItemRequest(int iShopID, int iChestColumn = 0, int iBuyCount = 0,
		const std::string &strCost = "", const std::vector<RecordRef<GSProto::ShopItemInfo>> &iShopItemInfoList = {});
	// A chest of the battle modes begins to open by itself.
	static void SendUnLockChestRequest(int iShopID, int iIndex);
	// Brings back rows that are sold out. `rest` says what that costs.
	static void SendRemoveShopItemList(const std::vector<int> &reMoveIDList, Deal rest);
	// An exchange of diamonds by its row; `change` (GSProto::enExchangeCommand) says what it does to an element.
	static void SendElementChangeItemRequest(int iDiamondToGoldItemID, int change = 0, int blockid = 0);
	// Diamonds that the player gains. The server keeps them, and answers with the new figure.
	static void SendChangeDiamondRequest(int iDiamondChange, bool isOwed = false);

	// Offers the extra pack of diamonds, once a day at most.
	static void OpenExtraDiamondGift();

	// What the shops of the battle modes have. The answers go on as events.
	enum enShopTab { enShopTab_Tank, enShopTab_Skin, enShopTab_Shell, enShopTab_Equip, enShopTab_Topup };
	static void SendShopItemQuery(int shopTab);
	static void SendQueryShop(int iType);
	static void SendQueryStoreListRequest(); // for real money
	static void SendQueryEveryDayShop(int type);
	static void SendQuerySpecialShop(int type, bool isRefresh);

private:
	static const ServerAnswer answers[];

	void OnShopSystemRecvPackage(const GSProto::SCMessage &message);
	void OnBuyShopItem(const GSProto::CMD_BUY_SHOPITEM_SC &answer);
	static void ShowChestContent(const GSProto::CMD_BUY_SHOPITEM_SC &answer);
	void OnExchange(const GSProto::CMD_EXCHANGE_SOMETHING_SC &answer);
	void OnBuyProduct(const GSProto::CMD_BUY_PRODUCT_SC &answer);
	void OnForgotten(const GSProto::CMD_REMOVE_SHOPEDITEMLIST_SC &answer);
};
