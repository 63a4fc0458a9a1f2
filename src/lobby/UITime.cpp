#include "lobby/UITime.h"

#include "engine/Text.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "login/CurrentBattle.h"
#include "records/gs_battle_room.h"

#include <algorithm>

DESCRIBE(UITime, mTime, mOvertimeObj)

std::string UITime::TextOf(int seconds)
{
	const int left = std::max(seconds, 0);
	return ToText(left / 60) + (left % 60 > 9 ? ":" : ":0") + ToText(left % 60);
}

void UITime::StartTime(int iTime, bool bOverTimeGame)
{
	switch (currentBattle->rule) {
	case GSProto::enRoomGameRule_Team:
	case GSProto::enRoomGameRule_Championship:
	case GSProto::enRoomGameRule_Defense:
	case GSProto::enRoomGameRule_StarFight:
	case GSProto::enRoomGameRule_Soccer:
	case GSProto::enRoomGameRule_DIYChampionship:
	case GSProto::enRoomGameRule_Commander:
		mAdd = false;
		break;
	case GSProto::enRoomGameRule_BossFight:
		mAdd = true;
		break;
	case GSProto::enRoomGameRule_Survive:
		return GetObject().SetActive(false);
	}
	GetObject().SetActive(true);
	mFixTime = iTime;
	mTime->SetText(TextOf(mFixTime));
	mOvertimeObj->SetActive(bOverTimeGame);
	StopTime();
	CallEvery<&UITime::UpdateTime>(1, 1);
}

void UITime::StopTime()
{
	CancelCalls<&UITime::UpdateTime>();
}

void UITime::UpdateTime()
{
	constexpr int lastSeconds = 14;
	mFixTime = mAdd ? mFixTime + 1 : std::max(mFixTime - 1, 0);
	mTime->SetText(TextOf(mFixTime));
	if (mAdd)
		return;
	if (mFixTime == 0)
		StopTime();
	if (mFixTime > lastSeconds)
		return;
	if (Ref<ColorTween> tint = mTime->GetObject().Get<ColorTween>())
		tint->Restart();
	if (Ref<ScaleTween> beat = mTime->GetObject().Get<ScaleTween>())
		beat->Restart();
}
