#include "ui/UIRewardsShowSgl.h"

#include "engine/Log.h"
#include "model/ItemFactory.h"
#include "records/gs_shared.h"

DESCRIBE(UIRewardsShowSgl)

namespace {
std::vector<ShopItemInfo> RowsOf(const std::vector<RecordRef<GSProto::AwardUnit>> &awards)
{
	std::vector<ShopItemInfo> rows;
	for (const auto &award : awards)
		if (std::optional<ShopItemInfo> row = ItemFactory::GetInstance().GetShopItemInfo(*award))
			rows.push_back(std::move(*row));
	return rows;
}

// Equipment shows its level, which the server counts from 1.
std::vector<ShopItemInfo> RowsOf(const std::vector<RecordRef<GSProto::ItemInfo>> &items)
{
	std::vector<ShopItemInfo> rows;
	for (const auto &item : items)
		if (std::optional<ShopItemInfo> row = ItemFactory::GetInstance().GetShopItemInfo(
				{.iType = GSProto::enAwardType_Item, .iId = item->iItemID, .iVal = item->iCount})) {
			row->iLevel = std::max(item->iLevel - 1, 0);
			rows.push_back(std::move(*row));
		}
	return rows;
}
}

void UIRewardsShowSgl::Open(const std::vector<RecordRef<GSProto::AwardUnit>> &awards, Handler<> operaEvent)
{
	Open(RowsOf(awards), std::move(operaEvent));
}

void UIRewardsShowSgl::Open(const std::vector<RecordRef<GSProto::ItemInfo>> &items, Handler<> operaEvent)
{
	Open(RowsOf(items), std::move(operaEvent));
}

void UIRewardsShowSgl::Open(const std::vector<ShopItemInfo> &rewards, Handler<> operaEvent, const std::string &title,
	const std::vector<RecordRef<GSProto::ItemInfo>> &next)
{
	if (rewards.empty())
		return LogWarning("空奖励");
	const Ref<UIRewardsShowScript> window = UIWindowSgl::Open();
	if (!window)
		return;
	window->Open(rewards, title, std::move(operaEvent));
	window->SetRewardData(RowsOf(next));
}
