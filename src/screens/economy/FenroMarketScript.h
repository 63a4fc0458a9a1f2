#pragma once

#include "screens/economy/FenroMarketItemScript.h"
#include "windows/FenroUI.h"

#include <array>

class FenroMarketItem3Script;
class Grid;
class UITabList;
class UITabListItem;
struct Deed;
struct EventArgs_Buy_Product_Finish;
struct EventArgs_Buy_ShopItem_Finish;

// The free chests, as rows of the table Shop: for beginners and for all others at home, and on the other maps.
enum FreeChest { BeginnersChest = 550, HomeChest = 572, IslandChest = 564, FestivalChest = 625 };

// The market: stalls with goods for gold, diamonds and what the other maps give, a money changer, and gift packs. Which
// stalls there are depends on the map, and what lies in them on the level, on what was found, and on the day.
class FenroMarketScript : public FenroUI {
public:
	static void Open(int fenroMarket);
	static void Close() { UIRootCacheManager::Close<FenroMarketScript>(); }

	// Returns how often a row of the shop may still be bought; 1 if the player has bought none of it today. This and
	// the next functions are for other screens, and work while the market is closed.
	static int LeftCountShopItem(int iShopID);
	static bool HasFreeChest(int map); // `map` is an eMapMode
	// Whether a free chest, or a new gift pack, waits in the market of this map.
	static bool isGetFreeChest();
	static bool isNewGift();
	// Returns the place of the free chest, or of its button, for the tutorial; the origin while the market is closed.
	static Vec3 GetFreeChestPosition(bool isBtnPosition, bool isWorldPosition);

	void CloseUI() override;

protected:
	void OnCreated() override;

private:
	struct Stall;
	static const Stall stalls[];
	static const Deed newGoods;

	void Fill();
	void SetGrid(const Stall &stall);
	void AddCell(const Stall &stall, Grid &grid, const FenroMarketItemData &data);
	int PickGoods(const Stall &stall, int column, const std::string &goods);
	void SetStoreGrid();
	void ShowTabs(int fenroMarket);
	bool IsShown(int type) const;
	std::vector<Ref<FenroMarketItemScript>> CellsOf(const Stall &stall) const;
	void UpdateDisplay();
	void ShowDots();
	void PlayGridStartAnimation(const Stall &stall);
	void CountDown(int left);
	void CheckGuide();
	static bool ChooseAnew(const std::string &goods);
	void LayOutAnew(const Stall &stall);

	void OnTuvoShopTabStateChange(UITabListItem &tab, bool bSelected);
	void OnBuyUpdateClick();
	void HandleBuyShopFinishEvent(const EventArgs_Buy_ShopItem_Finish &bought);
	void HandleBuyProductFinishEvent(const EventArgs_Buy_Product_Finish &bought);
	void HandleAssetsEvent() { UpdateDisplay(); }
	void HandleShopGiftRedEvent() { ShowDots(); }

	// Filled in by the template. Each page is a list with a grid below "Container".
	Ref<Object> mGoldObj, mMaterailObj, mBuildMaterialObj, mSpecialObj, mDecorationObj, mPropObj, mStoreObj;
	Ref<UITabList> mTabList;
	Ref<Object> mUpdateObj; // when the stock is renewed, and what it costs to renew it now
	Ref<Label> mLabelTime;
	Ref<Label> mLabelUpdateDiamond;
	Ref<Object> mItem; // what the cells are copied from
	Ref<Object> mGiftItem;
	Ref<Object> mGiftItem2; // for packs with three things in them

	int marketType = FenroMarket_Gold;
	std::array<bool, FenroMarket_MagicStick> isSeen{};
	bool mIsFilled = false;
	bool mHasGifts = false;

	DESCRIBED(FenroMarketScript, FenroUI)
};
