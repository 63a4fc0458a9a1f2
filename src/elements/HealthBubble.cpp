#include "elements/HealthBubble.h"

#include "board/TileHealth.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "elements/FreeLayer.h"
#include "garden/PlayerMap.h"

DESCRIBE(HealthBubble, FindTreatTarget, TreatBlock)

Ref<HealthBubble> HealthBubble::Create(Vec3 place, int points)
{
	const Ref<HealthBubble> bubble = FlyOn(place, points);
	if (bubble)
		bubble->mHeldTasks.emplace(HeldTasks::Windows);
	return bubble;
}

Ref<HealthBubble> HealthBubble::FlyOn(Vec3 place, int points)
{
	const Ref<HealthBubble> bubble = FreeLayer::GetInstance().Create<HealthBubble>(eAI_HealthBubble, place);
	if (bubble)
		bubble->m_HealthPoint = points;
	return bubble;
}

void HealthBubble::Send(Vec3 place, int points)
{
	const int count = points > 3 ? 4 : 1;
	for (int i = 0; i < count && points > 0; i++)
		if (const Ref<HealthBubble> bubble = Create(place, points / count))
			bubble->mHeldTasks.emplace();
}

bool HealthBubble::FindTreatTarget()
{
	constexpr float FlightTime = 2;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const std::optional<Cell> sick = manager->GetMap()->board.GetLand().NextSick();
	if (sick)
		FlyTo(TileMapEdit::GetTilePos(manager->GetBoard()->GetLand(), *sick), FlightTime);
	return sick.has_value();
}

// Another one may have healed the land meanwhile.
void HealthBubble::TreatBlock()
{
	if (m_HealthPoint <= 0)
		return;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Vec3 here = GetObject().LocalPosition();
	const int left =
		manager->Health()->TreatBlock(TileMapEdit::GetTileByPos(manager->GetBoard()->GetLand(), here), m_HealthPoint);
	const int quarter = m_HealthPoint / 4;
	if (left == m_HealthPoint) {
		FlyOn(here, m_HealthPoint);
		return;
	}
	if (left == 0 || quarter == 0)
		return;
	for (int i = 0; i < left / quarter; i++)
		FlyOn(here, quarter);
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_OVERFLOW_HEAL);
}
