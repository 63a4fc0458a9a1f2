#include "elements/SpeedUpOperation.h"

#include "board/TileMapEdit.h"
#include "config/AwardList.h"
#include "config/Currencies.h"
#include "config/LocManager.h"
#include "config/PlayerFactory.h"
#include "core/GlobalEventManager.h"
#include "elements/TuvoHouses.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "model/Ledger.h"
#include "model/OwnedItems.h"
#include "platform/AdManager.h"
#include "ui/TuvoShowMessageSgl.h"
#include "ui/UIMessageBoxSgl.h"

#include <algorithm>
#include <cmath>

DESCRIBE(SpeedUpOperation, isAdOperation, OnClick)

namespace {
constexpr int TitleText = 2369, SpeedUpText = 722, ButtonText = 724;
}

Object &SpeedUpOperation::House() const
{
	return *GetObject().Parent()->Parent();
}

// One house at a time offers a video, while there is one to show.
void SpeedUpOperation::OnFrame()
{
	if (isAdOperation)
		GetObject().Find("Icon")->SetActive(
			AdManager::GetInstance().IsReady() && TuvoHouses::GetInstance().CurrentAdSleepRoom().Get() == &House());
}

int SpeedUpOperation::Price() const
{
	const int minute = TryReadInt(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_SLEEP_DIAMOND)).value_or(0);
	return minute * int(std::ceil(TuvoHouses::GetInstance().GetTotalSleepTime(House()) / 60));
}

void SpeedUpOperation::OnClick()
{
	const LocManager &texts = LocManager::GetInstance();
	const OnEventCallBack answer = Bind<&SpeedUpOperation::HandleSpeedUpCallBack>(this);
	if (isAdOperation)
		return TuvoShowMessageSgl::Open({.mStrTitle = texts.GetText(TitleText)}, answer);
	const int price = mAskedPrice = Price();
	UIMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_OK,
							  .mTitle = texts.GetText(TitleText),
							  .mContent = Format(texts.GetText(SpeedUpText), price),
							  .mMidBtnDes = texts.GetText(ButtonText),
							  .mCost = price,
							  .mMessageBoxShowType = enMessageBoxShowType::enType_Cost,
							  .strCostXml = Format("1#2#{0}", price)},
		answer);
}

void SpeedUpOperation::CloseBoxes()
{
	UIMessageBoxSgl::PopHidden();
	TuvoShowMessageSgl::Hidden();
}

void SpeedUpOperation::HandleSpeedUpCallBack(enClickType type)
{
	CloseBoxes();
	if (type != enClickType::enType_YES)
		return;
	if (isAdOperation)
		WatchAd();
	else
		Pay();
}

// If the night has ended meanwhile, the diamonds come back.
void SpeedUpOperation::Pay()
{
	const GSProto::AwardUnit cost = Diamonds(std::min(mAskedPrice, Price()));
	if (!OwnedItems::isEnoughItem(CounterItem::Diamonds, cost.iVal, true))
		return;
	Ledger::Begin({.price = {cost},
		.once = "end the night at " + ToText(TileMapEdit::PieceOf(House())),
		.onPaid = [self = Ref(*this)] {
			if (!self)
				return false;
			GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_SLEEP_SPEED_UP_DIAMOND, Ref<Object>(self->House()));
			return true;
		}});
}

void SpeedUpOperation::WatchAd()
{
	ListenToAd(true);
	if (!AdManager::GetInstance().ShowAd())
		ListenToAd(false);
}

// Starts or stops listening to the end of a video. The button must only react to the video that it has started.
void SpeedUpOperation::ListenToAd(bool isListening)
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	const EventListener happenings[] = {{EVENT_GLOBAL_AD_WATCHED, Bind<&SpeedUpOperation::HandleAdWatchedEvent>(this)},
		{EVENT_GLOBAL_AD_CLOSED, Bind<&SpeedUpOperation::HandleAdClosedEvent>(this)}};
	for (const EventListener &listener : happenings) {
		events.UnSubscribeEvent(listener);
		if (isListening)
			events.SubscribeEvent(listener);
	}
}

void SpeedUpOperation::HandleAdWatchedEvent()
{
	ListenToAd(false);
	TuvoHouses::GetInstance().SetCurrentAdSleepRoom(nullptr);
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_SLEEP_SPEED_UP_AD, Ref<Object>(House()));
}
