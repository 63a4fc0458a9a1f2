#include "elements/HealthBubble.h"

#include "board/BoardView.h"
#include "board/TileHealth.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "core/GlobalEventManager.h"
#include "elements/FreeLayer.h"
#include "engine/PerRun.h"
#include "engine/World.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/rules/Board.h"

#include <utility>

DESCRIBE(HealthBubble, FindTreatTarget, TreatBlock)

void HealthBubble::Create(Vec3 place, int points, HeldTasks::What held)
{
	const Ref<HealthBubble> bubble = FlyOn(place, points);
	if (!bubble)
		return;
	bubble->mHeldTasks.emplace(held);
	bubble->mMap->SendHealing(points);
}

Ref<HealthBubble> HealthBubble::FlyOn(Vec3 place, int points)
{
	const Ref<HealthBubble> bubble = FreeLayer::GetInstance().Create<HealthBubble>(eAI_HealthBubble, place);
	if (!bubble)
		return nullptr;
	bubble->m_HealthPoint = points;
	bubble->mMap = OpenMap::Get();
	return bubble;
}

void HealthBubble::Send(Vec3 place, int points)
{
	const int count = points > 3 ? 4 : 1;
	for (int i = 0; i < count && points > 0; i++)
		Create(place, points / count, HeldTasks::All);
}

void HealthBubble::ShowTarget()
{
	static PerRun<bool> isKnown;
	const TileMapEditorManager &manager = *TileMapEditorManager::instance;
	const std::optional<Cell> sick = manager.GetBoard()->GetLand().NextSick();
	const Ref<Object> cloud = sick ? manager.Health()->At(*sick) : nullptr;
	if (cloud && !std::exchange(*isKnown, true) && !boardView::IsInView(cloud))
		GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, cloud);
}

void HealthBubble::OnFrame()
{
	if (World::HasQuit() || mMap != OpenMap::Get())
		HealAtOnce();
	ActorAI::OnFrame();
}

// Heals at once, because the game ends, the player leaves the board, or another map has come before the healing has
// arrived. The healing goes to the map on which it started. If the server has sent that map again, the new copy already
// includes the healing (PlayerMap::SendHealing).
void HealthBubble::HealAtOnce()
{
	const int points = std::exchange(m_HealthPoint, 0);
	if (points <= 0)
		return;
	mMap->SendHealing(-points);
	TileHealth::TreatUnseen(*mMap, points);
}

bool HealthBubble::FindTreatTarget()
{
	constexpr float FlightTime = 2;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const std::optional<Cell> sick = manager->GetMap()->board.GetLand().NextSick();
	if (sick)
		FlyTo(boardView::PlaceOf(manager->GetBoard()->GetLand(), *sick), FlightTime);
	return sick.has_value();
}

// Another bubble may have healed the land meanwhile; then this one flies on. If only a part is left over, as many
// quarters of the bubble as that part holds fly on, and the rest is lost. Less than four points have no quarters.
void HealthBubble::TreatBlock()
{
	const int points = std::exchange(m_HealthPoint, 0);
	if (points <= 0)
		return;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Vec3 here = GetObject().LocalPosition();
	const int left = manager->Health()->TreatBlock(boardView::CellAt(manager->GetBoard()->GetLand(), here), points);
	if (left == points) {
		FlyOn(here, points);
		return;
	}
	const int quarter = points / 4, count = quarter > 0 ? left / quarter : 0;
	mMap->SendHealing(count * quarter - points);
	for (int i = 0; i < count; i++)
		FlyOn(here, quarter);
	if (left > 0 && quarter > 0)
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_OVERFLOW_HEAL);
}
