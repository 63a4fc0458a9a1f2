#include "board/scene/FunctionOperation.h"

#include "board/BoardView.h"
#include "core/GlobalEventManager.h"
#include "engine/Camera.h"
#include "engine/Object.h"
#include "engine/WorldText.h"
#include "engine/input/Cast.h"
#include "model/FightTeamSystem.h"
#include "model/OwnPlayer.h"
#include "model/PlayerChat.h"
#include "model/PlayerSystem.h"

#include <optional>

DESCRIBE(FunctionOperation, mType)
DESCRIBE(FunctionManager)

namespace {
constexpr Color nameColor{255 / 255.f, 236 / 255.f, 192 / 255.f, 1};
constexpr Color nameOutline{104 / 255.f, 39 / 255.f, 21 / 255.f, 1};
constexpr float Reach = 100;

Ref<FunctionOperation> SignUnder(Vec2 pixel)
{
	const Ref<Camera> eye = boardView::Eye();
	const std::optional<Hit> hit = eye ? CastRay(eye->ScreenToRay(pixel), AllLayers, Reach) : std::nullopt;
	return hit ? hit->object->Get<FunctionOperation>() : nullptr;
}
}

void FunctionOperation::OnCreated()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(
			EVENT_UI_REFRESH_FIGHTTEAM_APPLYREDPOINT, Bind<&FunctionOperation::HandleFightTeamRedEvent>(this))
		.SubscribeEvent(EVENT_UI_CHAT_RED, Bind<&FunctionOperation::HandleFightTeamRedEvent>(this))
		.SubscribeEvent(
			EVENT_TUVO_QUERY_ARENA_RECORD_LIST, Bind<&FunctionOperation::HandleQueryArenaRecordEvent>(this));
	const Ref<Object> name = Beside("text");
	if (const Ref<WorldText> text = name ? name->Get<WorldText>() : nullptr) {
		text->color = nameColor;
		text->outline = Outline::Eight;
		text->outlineColor = nameOutline;
	}
	if (mType == TuvoFuncitonOperation_Arean && OwnSystem<PlayerSystem>())
		PlayerSystem::SendQueryArenaRecordList(true);
}

void FunctionOperation::HandleFightTeamRedEvent()
{
	if (mType != TuvoFuncitonOperation_FightTeam)
		return;
	const Ref<FightTeamSystem> team = OwnSystem<FightTeamSystem>();
	const Ref<PlayerChat> chat = OwnSystem<PlayerChat>();
	ShowRedDot((team && team->bIsApplyRed) || (chat && chat->bChatRed));
}

void FunctionOperation::HandleQueryArenaRecordEvent()
{
	const Ref<PlayerSystem> player = OwnSystem<PlayerSystem>();
	if (mType == TuvoFuncitonOperation_Arean)
		ShowRedDot(player && player->bBattleHistoryRedPoint);
}

void FunctionOperation::ShowRedDot(bool isShown)
{
	if (const Ref<Object> dot = Beside("ic_sign"))
		dot->SetActive(isShown);
}

Ref<Object> FunctionOperation::Beside(std::string_view name) const
{
	const Ref<Object> parent = GetObject().Parent();
	return parent ? parent->Find(name) : nullptr;
}

void FunctionManager::OnCreated()
{
	Gestures::onTouchStart.Add(Bind<&FunctionManager::OnBtnDown>(this));
	Gestures::onTouchUp.Add(Bind<&FunctionManager::OnBtnUp>(this));
}

void FunctionManager::OnBtnDown(const Gesture &gesture)
{
	if (const Ref<FunctionOperation> sign = SignUnder(gesture.position))
		sign->OnBtnDown(gesture);
}

void FunctionManager::OnBtnUp(const Gesture &gesture)
{
	if (const Ref<FunctionOperation> sign = SignUnder(gesture.position))
		sign->OnBtnUp(gesture);
}
