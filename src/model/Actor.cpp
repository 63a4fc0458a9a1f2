#include "model/Actor.h"

#include "core/GlobalEventManager.h"
#include "model/TankSystem.h"

#include <algorithm>

bool Actor::Create(const EntityCreateCtx &createCtx)
{
	if (!Entity::Create(createCtx))
		return false;
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_GLOBAL_MODIFY_PROPRERTY, Bind<&Actor::HandleProperyModifyEvent>(this))
		.SubscribeEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&Actor::HandleProperyRefreshEvent>(this))
		.SubscribeEvent(EVENT_UI_STACK_CHANGE, Bind<&Actor::HandleUIStackChangeEvent>(this));
	*signedIn = *this;
	return true;
}

void Actor::Release()
{
	Entity::Release();
	mPlayInfoData = {};
	if (Ref<GlobalEventManager> events = GlobalEventManager::GetInstanceWithoutCreate())
		events->UnSubscribeEvent(EVENT_GLOBAL_MODIFY_PROPRERTY, Bind<&Actor::HandleProperyModifyEvent>(this))
			.UnSubscribeEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&Actor::HandleProperyRefreshEvent>(this))
			.UnSubscribeEvent(EVENT_UI_STACK_CHANGE, Bind<&Actor::HandleUIStackChangeEvent>(this));
}

int Actor::GetShopItemLeftTime(int iShopID) const
{
	if (!mPlayInfoData)
		return 0;
	const auto &bought = mPlayInfoData->mShopItemList;
	auto item = std::ranges::find(bought, iShopID, [](const auto &item) { return item->iProductID; });
	return item == bought.end() ? 0 : (*item)->iLeftTime;
}

void Actor::HandleProperyRefreshEvent(const EventArgs_RefreshProperty &figures)
{
	if (!mPlayInfoData)
		return;
	mPlayInfoData->mDiamond = figures.mDiamond;
	mPlayInfoData->mGold = figures.mGold;
	mPlayInfoData->mCocoaBeans = figures.mCocoaBeans;
}

void Actor::HandleProperyModifyEvent(const EventArgs_RefreshProperty &change)
{
	if (!mPlayInfoData)
		return;
	const int sign = change.mOper == OPER_ADD ? 1 : -1;
	mPlayInfoData->mDiamond += sign * change.mDiamond;
	mPlayInfoData->mGold += sign * change.mGold;
	mPlayInfoData->mCocoaBeans += sign * change.mCocoaBeans;
}

void Actor::HandleUIStackChangeEvent()
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_CMD_SELECTTANKCHANGE, {});
}
