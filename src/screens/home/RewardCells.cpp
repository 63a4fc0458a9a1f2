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
	float delay = 0.2f; // after the window and its title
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
	const std::vector<ShopItemInfo> shown = ItemFactory::GetInstance().CSVStringToShopItemList(awards);
	for (std::size_t i = 0; i < shown.size(); i++)
		if (const int counter = ItemFactory::ItemID2PropID(shown[i].mID); counter != eP_None)
			ShopFactory::NotifyUIPropChanged(
				ePropId(counter), shown[i].mOwnCount, grid.GetObject().Child(i).Position());
}
