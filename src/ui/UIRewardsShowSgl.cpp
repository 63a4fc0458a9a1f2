#include "ui/UIRewardsShowSgl.h"

#include "config/ItemFactory.h"
#include "engine/Log.h"
#include "model/ShopItemInfo.h"

DESCRIBE(UIRewardsShowSgl)

void UIRewardsShowSgl::Open(const std::vector<RecordRef<GSProto::AwardUnit>> &awards, Handler<> operaEvent)
{
	std::vector<ShopItemInfo> rewards;
	for (const auto &award : awards)
		if (std::optional<ShopItemInfo> reward = ItemFactory::GetInstance().GetShopItemInfo(*award))
			rewards.push_back(std::move(*reward));
	Open(rewards, std::move(operaEvent));
}

void UIRewardsShowSgl::Open(const std::vector<ShopItemInfo> &rewards, Handler<> operaEvent)
{
	if (rewards.empty())
		return LogWarning("空奖励");
	if (Ref<UIRewardsShowScript> window = UIWindowSgl::Open())
		window->Open(rewards, std::move(operaEvent));
}
