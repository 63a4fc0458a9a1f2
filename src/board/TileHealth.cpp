#include "board/TileHealth.h"

#include "board/BlockProgress.h"
#include "board/TileMapEdit.h"
#include "config/QVAudioSgl.h"
#include "core/Effects.h"
#include "core/GlobalEventManager.h"
#include "engine/MeshRenderer.h"
#include "engine/Object.h"
#include "garden/PlayerMap.h"
#include "garden/TaskReports.h"
#include "windows/HeldTasks.h"

DESCRIBE(TileHealth)

namespace {
// Opaque, so that nothing shows through where two clouds meet; some are a little lighter, to tell them apart.
constexpr Color SickColor{0.80f, 0.70f, 0.92f, 1}, LightSickColor{0.88f, 0.80f, 0.97f, 1};
constexpr float SickCloudLife = 1;  // seconds in which a cloud disappears
const Vec3 barPlace{0, 0.5f, 0.4f}; // on the middle of the cloud

// Shows how far the land below a cloud has healed.
void ShowHealth(Object &cloud, const Land::Patch &patch)
{
	Ref<BlockProgress> bar = cloud.GetBelow<BlockProgress>();
	if (!bar) {
		bar = BlockProgress::AddTo(cloud);
		bar->GetObject().SetAngles(Vec3(0)); // the clouds are turned
		bar->GetObject().SetPosition(cloud.Position() + barPlace);
	}
	bar->ShowHealth(patch.health, patch.requiredHealth);
}

constexpr char c_CureBlockArchiveParam[] = "2079#20791#20792#20793#20794#20795#20796#20797";
}

void TileHealth::Show(const std::shared_ptr<PlayerMap> &map)
{
	mMap = map;
	Clear();
	const Land &land = mMap->board.GetLand();
	for (Cell cell; cell.y < land.Height(); cell.y++)
		for (cell.x = 0; cell.x < land.Width(); cell.x++)
			ShowSicknessOf(cell);
}

void TileHealth::ShowSicknessOf(Cell cell)
{
	const Land &land = mMap->board.GetLand();
	const Ref<Object> cloud = land.IsHealed(cell) || !land.IsUnlocked(cell) ? nullptr : PutCloud(land, cell);
	if (!cloud)
		return;
	for (const Ref<MeshRenderer> &part : cloud->GetAllBelow<MeshRenderer>(true))
		part->material.SetColor("_TintColor", (cell.x * 2 + cell.y * 3) % 5 < 2 ? LightSickColor : SickColor);
	if (land.At(cell).health > 0)
		ShowHealth(*cloud, land.At(cell));
}

int TileHealth::TreatBlock(Cell cell, int points)
{
	Land &land = mMap->board.GetLand();
	const int left = land.Heal(cell, points);
	if (left == points)
		return points;
	const Ref<Object> cloud = At(cell);
	const Vec3 place = cloud ? cloud->Position() : Vec3(0);
	const Land::Patch &patch = land.At(cell);
	if (cloud)
		ShowHealth(*cloud, patch);
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_MAP_TREAT_BLOCK, EventArgs_TreatBlock{cloud, patch.health, patch.requiredHealth, cell.x, cell.y});
	Effects::PlayParticle("effect_zhiliao", GetObject(), place, 1);
	if (left == 0)
		Effects::PlayParticle("effect_zhiliaowancheng", GetObject(), place, 1);
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_HEAL_PLOT);
	if (land.IsHealed(cell))
		CureBlock(cell);
	return left;
}

void TileHealth::TreatUnseen(PlayerMap &map, int points)
{
	for (int healed = map.board.GetLand().HealNext(points); healed > 0; healed--)
		TaskReports::playerArchiveAdd(c_CureBlockArchiveParam, map.mode);
}

void TileHealth::CureBlock(Cell cell)
{
	if (Ref<Object> cloud = At(cell)) {
		Effects::PlayParticle("effect_jiesuodikuai", GetObject(), cloud->Position(), 1);
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_CLOUD_DISAPPEAR);
		Dissolve(cell, SickCloudLife);
		LetCloudsGo();
	}
	mElements->ShowGroundOf(cell);
	TaskReports::playerArchiveAdd(c_CureBlockArchiveParam);
}

Routine TileHealth::LetCloudsGo()
{
	const HeldTasks untilAllIsSeen;
	co_await Seconds(SickCloudLife);
}
