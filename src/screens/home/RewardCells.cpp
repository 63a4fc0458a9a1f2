#include "screens/home/RewardCells.h"

#include "config/ItemFactory.h"
#include "config/ShopItemInfo.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "garden/BoardCounters.h"
#include "model/ShopFactory.h"
#include "ui/PopIn.h"
#include "ui/VornBagItemScript.h"

void rewardCells::Show(Grid &grid, const Ref<Object> &cell, std::string_view awards)
{
	for (const Ref<Object> &old : grid.GetObject().Children())
		DestroyNow(old);
	float delay = 0.2f; // behind the window and its title
	for (const ShopItemInfo &award : ItemFactory::GetInstance().CSVStringToShopItemList(awards)) {
		const Ref<Object> shown = AddChild(grid.GetObject(), cell);
		shown->Get<VornBagItemScript>()->SetDisPlay(award);
		PopIn(*shown, delay);
		delay += 0.08f;
	}
	grid.LayOut();
}

void rewardCells::Fly(const Grid &grid, std::string_view awards)
{
	const ItemFactory &items = ItemFactory::GetInstance();
	const std::vector<ShopItemInfo> shown = items.CSVStringToShopItemList(awards);
	for (std::size_t i = 0; i < shown.size(); i++)
		for (ePropId counter : {eP_Gold, eP_Diamond, eP_Exp, eP_Energy})
			if (const auto &item = items.GetItemOfCounter(counter); item && item->mID == shown[i].mID)
				ShopFactory::NotifyUIPropChanged(counter, shown[i].mOwnCount, grid.GetObject().Child(i).Position());
}
