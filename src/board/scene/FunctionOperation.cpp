#include "board/scene/FunctionOperation.h"

#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "model/Actor.h"
#include "model/FightTeamSystem.h"
#include "model/PlayerChat.h"
#include "model/PlayerSystem.h"

DESCRIBE(FunctionOperation, mType)

void FunctionOperation::OnCreated()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(
			EVENT_UI_REFRESH_FIGHTTEAM_APPLYREDPOINT, Bind<&FunctionOperation::HandleFightTeamRedEvent>(this))
		.SubscribeEvent(EVENT_UI_CHAT_RED, Bind<&FunctionOperation::HandleFightTeamRedEvent>(this))
		.SubscribeEvent(
			EVENT_TUVO_QUERY_ARENA_RECORD_LIST, Bind<&FunctionOperation::HandleQueryArenaRecordEvent>(this));
	if (mType == TuvoFuncitonOperation_Arean && OwnSystem<PlayerSystem>())
		PlayerSystem::SendQueryArenaRecordList(true);
}

void FunctionOperation::HandleFightTeamRedEvent(int, const Value &)
{
	if (mType != TuvoFuncitonOperation_FightTeam)
		return;
	const Ref<FightTeamSystem> team = OwnSystem<FightTeamSystem>();
	const Ref<PlayerChat> chat = OwnSystem<PlayerChat>();
	ShowRedDot((team && team->bIsApplyRed) || (chat && chat->bChatRed));
}

void FunctionOperation::HandleQueryArenaRecordEvent(int, const Value &)
{
	const Ref<PlayerSystem> player = OwnSystem<PlayerSystem>();
	if (mType == TuvoFuncitonOperation_Arean)
		ShowRedDot(player && player->bBattleHistoryRedPoint);
}

void FunctionOperation::ShowRedDot(bool isShown)
{
	const Ref<Object> parent = GetObject().Parent();
	if (const Ref<Object> dot = parent ? parent->Find("ic_sign") : nullptr)
		dot->SetActive(isShown);
}
