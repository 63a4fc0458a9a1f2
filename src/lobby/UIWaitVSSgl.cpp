#include "lobby/UIWaitVSSgl.h"

#include "config/LocManager.h"
#include "config/PlayerFactory.h"
#include "engine/ui/Label.h"
#include "lobby/UITime.h"
#include "net/Request.h"
#include "records/gs_battle_room.h"

#include <algorithm>

DESCRIBE(UIWaitVS, mLabelMode, mLabelRule, mLabelTime, mLabelEstimated, OnCancelEvent)
DESCRIBE(UIWaitVSSgl)

namespace {
constexpr int WaitPlease = 2113;
}

void UIWaitVSSgl::Open(int iWaitTime, int mapType)
{
	if (Ref<UIWaitVS> window = UIWindowSgl::Open())
		window->Open(iWaitTime, mapType);
}

void UIWaitVS::Open(int iWaitTime, int mapType)
{
	mMapType = mapType;
	mLeftSeconds = iWaitTime;
	const LocManager &texts = LocManager::GetInstance();
	const auto &modes = PlayerFactory::GetInstance().GetGameEntryItemList();
	const auto mode = std::ranges::find(modes, mapType, [](const auto &row) { return row->mModeID; });
	if (mode != modes.end()) {
		mLabelMode->SetText(texts.GetText((*mode)->mModeNameID));
		mLabelRule->SetText(texts.GetText((*mode)->mModeDesID));
	}
	mLabelEstimated->SetText(texts.GetText(WaitPlease));
	ShowTime();
	CancelAllCalls();
	CallEvery<&UIWaitVS::UpdateTime>(0, 1);
}

void UIWaitVS::UpdateTime()
{
	mLeftSeconds++;
	ShowTime();
}

void UIWaitVS::ShowTime()
{
	mLabelTime->SetText(UITime::TextOf(mLeftSeconds));
}

void UIWaitVS::OnCancelEvent()
{
	CancelAllCalls();
	if (mMapType == GSProto::enRoomGameRule_Misc)
		SendRequest(GSProto::CMD_MISC_QUIT_QUEUE);
	else if (mMapType == GSProto::enRoomGameRule_OnePKOne)
		SendRequest(GSProto::CMD_ONEPKONE_QUITQUEUE);
	UIWaitVSSgl::PopHidden();
}
