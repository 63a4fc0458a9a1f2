#pragma once

#include "engine/Math.h"
#include "model/Entity.h"
#include "records/gs_economy.h"

#include <string>
#include <vector>

struct Deal;
struct ServerAnswer;

// The argument of EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH: something was bought, or diamonds were exchanged.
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

// The argument of EVENT_BUY_PRODUCT_FINISH: the end of a purchase for real money.
struct EventArgs_Buy_Product_Finish {
	std::string mProductID;
	bool bIsOk = false;
};

// The goods of the shops in the battle modes: the arguments of EVENT_SHOP_QUERY_REFRESH,
// EVENT_SHOP_QUERY_EVERYDAY_REFRESH and EVENT_TUVO_SHOP_QUERY_REFRESH.
struct EventArgs_ShopRefresh {
	std::vector<RecordRef<GSProto::StoreItem>> data;
};
struct EventArgs_ShopEveryDayRefresh {
	RecordRef<GSProto::CMD_QUERY_EVERYDAY_SHOP_SC> data;
};
struct EventArgs_ShopSpecialRefresh {
	RecordRef<GSProto::CMD_QUERY_SPECIAL_SHOP_SC> data;
};

// Sends purchases to the server. Prices and awards are ShopFactory's task.
class ShopSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	// Buys a row of the shop, or all rows of a list. The price has been paid already.
	static void SendBuyShopItemRequest(int iShopID, int iChestColumn = 0, int iBuyCount = 0,
		const std::string &strCost = "", const std::vector<RecordRef<GSProto::ShopItemInfo>> &iShopItemInfoList = {});
	// Starts the countdown after which a chest of the battle modes opens.
	static void SendUnLockChestRequest(int iShopID, int iIndex);
	// Makes rows available again that are sold out. `rest` holds the price, and what else belongs to the deal.
	static void SendRemoveShopItemList(const std::vector<int> &reMoveIDList, Deal rest);
	// Exchanges diamonds by a row of the table "DiamondToGold". `change` (GSProto::enExchangeCommand) says what that
	// does to an element.
	static void SendElementChangeItemRequest(int iDiamondToGoldItemID, int change = 0, int blockid = 0);
	// Gives diamonds to the player. The server counts them, and answers with the new number.
	static void SendChangeDiamondRequest(int iDiamondChange, bool isOwed = false);

	// Offers the extra pack of diamonds, once a day at most.
	static void OpenExtraDiamondGift();

	enum enShopTab { enShopTab_Tank, enShopTab_Skin, enShopTab_Shell, enShopTab_Equip, enShopTab_Topup };
	// Ask for the goods of the shops in the battle modes. The answers are raised as events.
	static void SendShopItemQuery(int shopTab);
	static void SendQueryShop(int iType);
	static void SendQueryStoreListRequest(); // what is sold for real money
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
