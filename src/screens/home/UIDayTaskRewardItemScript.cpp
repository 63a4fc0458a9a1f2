#include "screens/home/UIDayTaskRewardItemScript.h"

#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "model/ActivityChest.h"
#include "model/OwnPlayer.h"
#include "screens/economy/ShopGoods.h"

DESCRIBE(UIDayTaskRewardItemScript, mLabelNeed, mChest, mGlow, mTaken, OnClick)

using activityChest::State;

void UIDayTaskRewardItemScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, Bind<&UIDayTaskRewardItemScript::ShowState>(this));
}

void UIDayTaskRewardItemScript::SetDisPlay(const RecordRef<QVGame::VitalityRewardItem> &row)
{
	mRow = row;
	mLabelNeed->SetText(ToText(row->mNeed));
	ShowState();
}

void UIDayTaskRewardItemScript::ShowState()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!mRow || !profile)
		return;
	const State state = activityChest::StateFor(*profile, *mRow);
	mGlow->SetActive(state == State::Ready);
	mTaken->SetActive(state == State::Taken);
	mChest->SetEnabled(state == State::Ready);
	if (state != State::Ready)
		mChest->GetObject().SetLocalAngles(Vec3(0));
}

void UIDayTaskRewardItemScript::OnClick()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (profile && activityChest::StateFor(*profile, *mRow) == State::Ready)
		shopGoods::Buy({.shopId = activityChest::ShopIdOf(*mRow), .from = GetObject().Position()});
}
