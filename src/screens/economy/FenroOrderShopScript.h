#pragma once

#include "records/qv_board.h"
#include "windows/FenroUI.h"

#include <vector>

class FenroOrderShopItemScript;
class Grid;
class Label;
class QVBaseCellScript;
class QVGridScript;
class UITabList;
class UITabListItem;
class UITextureInfo;
struct ShopItemInfo;

// The order book: the buildings that take orders and how far each is, all orders of the game, and the player's
// materials.
class FenroOrderShopScript : public FenroUI {
public:
	static void Open();
	static void Close() { UIRootCacheManager::Close<FenroOrderShopScript>(); }

protected:
	void OnCreated() override;

private:
	enum FenroOrderShopTab { FenroOrderShopTab_Shop, FenroOrderShopTab_Goods, FenroOrderShopTab_Material };
	using Orders = std::vector<RecordRef<QVGame::ElementProduceItem>>;

	void Fill();
	void SetDisplay(FenroOrderShopTab type);
	void SetShopContext();
	void ShowShops();
	std::vector<Ref<FenroOrderShopItemScript>> Shops() const;
	void HandleShopOrderSetCell(QVBaseCellScript &cell);
	void HandleSetCell(QVBaseCellScript &cell);
	void HandleSetCell2(QVBaseCellScript &cell);
	void HandleCellClick(QVBaseCellScript &cell);
	void HandleMaterialClick(QVBaseCellScript &cell);
	void OnShopTab1Change(UITabListItem &tab, bool isSelected);
	void HandleShopRefreshEvent(int element);

	void OnOrderShopItemClick(const Ref<Object> &item);
	void OnOpenOrderClick();
	void OnGoodsTipCloseClick();
	void OnFindClick(); // shows where materials grow

	// Filled in by the template.
	Ref<UITabList> mShopTab;
	Ref<QVGridScript> mGrid1; // all orders
	Ref<QVGridScript> mGrid2; // materials
	Ref<Object> mShopObj;
	Ref<Grid> mShopGrid;
	Ref<UITextureInfo> mTextureInfoShopBg;
	Ref<Label> mLabelDes;
	Ref<Label> mLabelName;
	Ref<Object> mItem; // the cell of a building
	Ref<Object> mNoMaterailObj;
	Ref<QVGridScript> mShopOrderGrid; // orders of the chosen building

	int mElementShopID = 0;
	Orders mElementProduceItemList;
	Orders mShopOrderItemList;
	std::vector<ShopItemInfo> mShopItemInfoList;

	DESCRIBED(FenroOrderShopScript, FenroUI)
};
