#include "elements/LoveHeart.h"

#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "core/Effects.h"
#include "elements/FreeLayer.h"
#include "elements/TuvoHouses.h"
#include "engine/Random.h"

DESCRIBE(LoveHeart, FindLoveHeartTarget, Rise, ReduceTuvoSleepTime)

void LoveHeart::Create(Vec3 place, int milliseconds)
{
	if (const Ref<LoveHeart> heart = FreeLayer::GetInstance().Create<LoveHeart>(eAI_LoveHeart, place))
		heart->m_ReduceSleepTime = milliseconds;
}

bool LoveHeart::FindLoveHeartTarget()
{
	constexpr float FlightTime = 2;
	const std::vector<Ref<Object>> houses = TuvoHouses::GetInstance().FindTuvoHouseInSleeping();
	if (!houses.empty())
		FlyTo(boardView::MiddleOf(*houses[RandomInt(0, houses.size())]), FlightTime);
	return !houses.empty();
}

void LoveHeart::Rise()
{
	constexpr float Height = 2, RisingTime = 1.5f;
	FlyTo(GetObject().LocalPosition() + Vec3(0, 0, Height), RisingTime);
}

void LoveHeart::ReduceTuvoSleepTime()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Ref<Object> house =
		manager->Elements()->GetBlockEx(boardView::CellAt(manager->GetBoard()->GetLand(), GetObject().LocalPosition()));
	if (m_ReduceSleepTime > 0 && house) {
		TuvoHouses::GetInstance().tickSleep(*house, m_ReduceSleepTime);
		Effects::PlayParticle("effect_shijiansuojian", manager->GetObject(), boardView::MiddleOf(*house), 1);
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_HEAL_HOUSE);
	}
	Disappear();
}
