#include "ui/UIRewardsShowSgl.h"

#include "engine/Log.h"

DESCRIBE(UIRewardsShowSgl, Open)

void UIRewardsShowSgl::Open(const std::vector<ShopItemInfo> &rewards, Handler<> operaEvent, const std::string &title,
	const std::vector<ShopItemInfo> &next)
{
	if (rewards.empty())
		return LogWarning("空奖励"); // no reward
	const Ref<UIRewardsShowScript> window = UIWindowSgl::Open();
	if (!window)
		return;
	window->Open(rewards, title, std::move(operaEvent));
	window->SetRewardData(next);
}
