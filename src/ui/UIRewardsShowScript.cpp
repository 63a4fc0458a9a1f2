#include "ui/UIRewardsShowScript.h"

#include "config/QVAudioSgl.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "ui/InfoShowSgl.h"
#include "ui/PopIn.h"
#include "ui/UIRewardsShowSgl.h"
#include "ui/VornBagItemScript.h"

#include <utility>

DESCRIBE(UIRewardsShowScript, mLabelTitle, mRewardRoot, mRewardItemPrefab, OnConfirm, OnClose)

void UIRewardsShowScript::OnCreated()
{
	mOpenTime = Time::Real();
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_GETTING);
}

void UIRewardsShowScript::Open(const std::vector<ShopItemInfo> &rewards, const std::string &title, Handler<> operaEvent)
{
	mRewardsOperaEvent.Add(std::move(operaEvent));
	if (!title.empty())
		mLabelTitle->SetText(title);
	for (const ShopItemInfo &reward : rewards)
		AddBagItem(reward);
	// One row stands in the middle; several begin at the top.
	if (mRewardRoot->GetObject().ChildCount() > mRewardRoot->columns) {
		mRewardRoot->pivot = {0.5f, 1};
		mRewardRoot->GetObject().SetLocalPosition({0, 57, 0});
	}
	mRewardRoot->LayOut();
}

// Each cell pops up a little after the one before it.
void UIRewardsShowScript::AddBagItem(const ShopItemInfo &data)
{
	const int before = mRewardRoot->GetObject().ChildCount();
	Ref<Object> cell = AddChild(mRewardRoot->GetObject(), mRewardItemPrefab);
	cell->Get<VornBagItemScript>()->SetDisPlay(data);
	PopIn(*cell, 0.2f * before);
}

void UIRewardsShowScript::SetRewardData(const std::vector<ShopItemInfo> &data)
{
	mRewardData.insert(mRewardData.end(), data.begin(), data.end());
}

void UIRewardsShowScript::OnClose()
{
	// Quick taps are still meant for the button that brought the rewards.
	constexpr double shortestLook = 0.4;
	if (Time::Real() - mOpenTime < shortestLook)
		return;
	Multicast<> atEnd = std::exchange(mRewardsOperaEvent, {});
	const std::vector<ShopItemInfo> next = std::exchange(mRewardData, {});
	UIRewardsShowSgl::PopHidden();
	InfoShowSgl::Hidden();
	if (!next.empty())
		UIRewardsShowSgl::Open(next);
	atEnd.Raise();
}
