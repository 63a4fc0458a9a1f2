#include "board/TileClouds.h"

#include "board/AreaClouds.h"
#include "board/AreaProgress.h"
#include "board/BoardMoment.h"
#include "board/BoardView.h"
#include "board/GameElements.h"
#include "board/Reached.h"
#include "board/TileGrey.h"
#include "board/TileHealth.h"
#include "board/TileMapEdit.h"
#include "config/QVAudioSgl.h"
#include "core/AssetBundleMgr.h"
#include "core/Effects.h"
#include "core/GlobalEventManager.h"
#include "engine/MeshRenderer.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/MapLimits.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/TaskReports.h"
#include "garden/rules/CloudPattern.h"
#include "tilemap/OrientedBlock.h"
#include "ui/TemplateTweens.h"
#include "windows/HeldTasks.h"

#include <algorithm>

DESCRIBE(TileClouds)

namespace {
constexpr float CloudLife = 1.2f; // seconds in which a cloud disappears
constexpr float NextCells = 0.1f;
constexpr std::size_t MostSteps = 24; // large areas open several cells at a time
constexpr float MarkerHeight = 0.001f;
constexpr float Shade = 0.85f; // the brightness of clouds that were tapped
constexpr int LevelsAhead = 2; // areas for later levels are not marked yet

std::string MarkerName(int area)
{
	return "unlock_" + std::to_string(area);
}

bool IsMissing(const std::vector<int> &elements)
{
	return std::ranges::any_of(elements, [](int element) { return reached::IsMissing(element); });
}
}

void TileClouds::LieOver(const Ref<TileMapEdit> &elements, const Ref<TileGrey> &fog, const Ref<TileHealth> &sickness,
	const Ref<Object> &markers)
{
	LandCover::LieOver(elements);
	mFog = fog;
	mSickness = sickness;
	mMarkers = markers;
}

void TileClouds::OnCreated()
{
	reached::onElementStands.Add(Bind<&TileClouds::HandleElement>(this));
	auto &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_MAP_FOUND_NEW_BLOCK, Bind<&TileClouds::HandleNewElementEvent>(this));
	events.SubscribeEvent(EVENT_LEVEL_CHANGE, Bind<&TileClouds::HandlePlayerLevelupEvent>(this));
}

void TileClouds::OnDestroyed()
{
	reached::onElementStands.Remove(Bind<&TileClouds::HandleElement>(this));
}

// Called for each element that comes onto the board. On a festival's map, land asks for elements that lie on the board
// now, not for discoveries.
void TileClouds::HandleElement()
{
	if (OpenMap::IsActivityMap())
		CheckPreUnlock();
}

bool TileClouds::IsBlockCanUnlock(int area)
{
	const Ref<OrientedBlock> rule = GameElements::Template(area);
	if (!rule)
		return true;
	const int level = reached::hostLevel > 0 ? int(reached::hostLevel) : reached::Level();
	return rule->m_UnlockLevel < MapLimits::LevelLock() && rule->m_UnlockLevel <= level &&
		   !IsMissing(rule->m_UnlockBlockId);
}

bool TileClouds::IsOpenForNothing(int area) const
{
	const Ref<OrientedBlock> rule = GameElements::Template(area);
	return rule && rule->m_UnlockRequireMagicStick <= 0 && IsBlockCanUnlock(area);
}

void TileClouds::Prepare(const std::shared_ptr<PlayerMap> &map)
{
	StopRoutines(*this);
	mMap = map;
	mOpenBefore = {map->openAreas.begin(), map->openAreas.end()};
	Land &land = mMap->board.GetLand();
	for (int area : std::set(land.LockedAreas())) {
		if (IsOpenForNothing(area))
			mMap->OpenArea(area);
		else if (IsBlockCanUnlock(area))
			land.SetMist(area);
	}
}

void TileClouds::Show()
{
	Clear();
	const Land &land = mMap->board.GetLand();
	for (int area : land.LockedAreas())
		for (Cell cell : land.CellsOf(area))
			if (land.IsInMist(area))
				PutMist(land, cell);
			else
				PutCloud(land, cell);
	InitUnlockBlockState();
}

// Called when the player has closed the window about his new level.
void TileClouds::HandlePlayerLevelupEvent()
{
	if (!mMap)
		return;
	CheckPreUnlock();
	InitUnlockBlockState();
}

Vec3 TileClouds::MiddleOf(int area) const
{
	const Land &land = mMap->board.GetLand();
	const std::vector<Cell> cells = land.CellsOf(area);
	Vec3 sum(0);
	for (Cell cell : cells)
		sum += boardView::PlaceOf(land, cell);
	return cells.empty() ? sum : sum / float(cells.size());
}

void TileClouds::CheckPreUnlock()
{
	if (!mMap)
		return;
	const Land &land = mMap->board.GetLand();
	for (int area : std::set(land.LockedAreas())) {
		if (!land.LockedAreas().contains(area))
			continue; // opened meanwhile, by a discovery in an area before it
		if (IsOpenForNothing(area))
			Open(area);
		else if (!land.IsInMist(area) && IsBlockCanUnlock(area))
			TurnToMist(area);
	}
	if (!OpenMap::IsActivityMap())
		return;
	for (int area : land.LockedAreas())
		if (const Ref<Object> marker = mMarkers->Find(MarkerName(area)))
			SetMarker(*marker, area);
}

Routine TileClouds::TurnToMist(int area)
{
	const HeldTasks untilAllIsSeen;
	Land &land = mMap->board.GetLand();
	land.SetMist(area);
	InitUnlockBlockState();
	for (Cell cell : land.CellsOf(area)) {
		Dissolve(cell, CloudLife);
		PutMist(land, cell);
		mElements->ShowGroundOf(cell);
	}
	co_await Seconds(CloudLife);
}

void TileClouds::RequstUnlockBlock(int area)
{
	const Ref<OrientedBlock> rule = GameElements::Template(area);
	BoardCounters &counters = BoardCounters::GetInstance();
	if (!mMap || !rule || !mMap->board.GetLand().LockedAreas().contains(area) || !IsBlockCanUnlock(area) ||
		counters.Get(eP_MagicStick) < rule->m_UnlockRequireMagicStick)
		return CheckPreUnlock(); // updates the signs: the element that a festival's land needs may be gone
	counters.Add(eP_MagicStick, -rule->m_UnlockRequireMagicStick);
	Open(area);
	onBoardMoment.Raise(BoardMoment::LandOpened);
}

void TileClouds::Open(int area)
{
	const Land before = mMap->board.GetLand();
	mMap->OpenArea(area);
	DrawBack(before);
	if (const auto &row = ElementFactory::GetInstance().ElementItem(area))
		TaskReports::playerArchiveAdd(row->mActionArchiveType);
	DestroyNow(mMarkers->Find(MarkerName(area)));
	// The cells open from the middle outwards, as the player has tapped there.
	const Land &land = mMap->board.GetLand();
	std::vector<Cell> cells = land.CellsOf(area);
	std::ranges::stable_sort(cells, {}, [&land, middle = MiddleOf(area)](Cell cell) {
		const Vec3 way = boardView::PlaceOf(land, cell) - middle;
		return way.x * way.x + way.z * way.z;
	});
	UnlockBlocks(std::move(cells));
}

void TileClouds::DrawBack(const Land &before)
{
	const Land &land = mMap->board.GetLand();
	for (int area : land.LockedAreas()) {
		if (land.IsInMist(area))
			continue;
		for (Cell cell : land.CellsOf(area)) {
			if (CloudAt(land, cell) == CloudAt(before, cell))
				continue;
			Dissolve(cell, CloudLife);
			PutCloud(land, cell);
		}
	}
}

// Removes the clouds step by step. All of the land belongs to the player from the beginning, so an element may be
// carried away before the clouds over its cell disappear.
Routine TileClouds::UnlockBlocks(std::vector<Cell> cells)
{
	const HeldTasks untilAllIsSeen;
	const Board &board = mMap->board;
	std::vector<PieceId> elements;
	for (Cell cell : cells)
		elements.push_back(board.AnchoredAt(cell));
	const std::size_t atOnce = (cells.size() + MostSteps - 1) / MostSteps;
	for (std::size_t i = 0; i < cells.size(); i++) {
		UnlockBlock(cells[i], i % atOnce == 0);
		if (const Piece *element = board.Find(elements[i])) {
			mElements->ShowGroundOf(element->area.anchor);
			if (const Ref<Object> block = mElements->BlockOf(elements[i]))
				TileMapEdit::PlayScaleEffect(*block);
		}
		if ((i + 1) % atOnce == 0)
			co_await Seconds(NextCells);
	}
	InitUnlockBlockState();
	co_await Seconds(CloudLife);
}

void TileClouds::UnlockBlock(Cell cell, bool isHeard)
{
	if (Ref<Object> cloud = At(cell)) {
		Effects::PlayParticle("effect_jiesuodikuai", GetObject(), cloud->Position(), 1);
		Dissolve(cell, CloudLife);
	}
	mFog->ShowFogOf(cell);
	mSickness->ShowSicknessOf(cell);
	if (isHeard)
		QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_FOG_DISAPPEAR);
}

void TileClouds::InitUnlockBlockState()
{
	for (const Ref<Object> &marker : mMarkers->Children())
		DestroyNow(marker);
	if (reached::hostLevel > 0)
		return;
	for (int area : mMap->board.GetLand().LockedAreas()) {
		const Ref<OrientedBlock> rule = GameElements::Template(area);
		const bool isFree = rule && rule->m_UnlockRequireMagicStick <= 0 && OpenMap::IsMainGame();
		if (rule && rule->m_UnlockLevel <= reached::Level() + LevelsAhead && !isFree)
			PutMarker(area);
	}
}

// Creates the marker of an area, above all clouds there.
void TileClouds::PutMarker(int area)
{
	const Land &land = mMap->board.GetLand();
	const std::vector<Cell> cells = land.CellsOf(area);
	const Ref<Object> marker = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "AreaProsess");
	if (cells.empty() || !marker)
		return;
	const Ref<AreaClouds> clouds = GameElements::Template(area)->GetObject().Get<AreaClouds>();
	const Vec3 place = MiddleOf(area) + (clouds ? clouds->sign : Vec3(0));
	float top = 0;
	for (Cell cell : cells)
		top = std::max(top, boardView::PlaceOf(land, cell).y);
	marker->SetName(MarkerName(area));
	marker->SetParent(mMarkers);
	marker->SetLocalPosition({place.x, top + MarkerHeight, place.z});
	marker->SetLocalAngles({90, 0, 0});
	marker->Get<AreaProgress>()->onOpen = Bind<&TileClouds::RequstUnlockBlock>(this);
	SetMarker(*marker, area);
}

// Updates what a marker shows. On a festival's map this can change back, when the element that the area needs leaves
// the board.
void TileClouds::SetMarker(Object &marker, int area) const
{
	const Ref<OrientedBlock> rule = GameElements::Template(area);
	const bool isInMist = mMap->board.GetLand().IsInMist(area) && IsBlockCanUnlock(area);
	marker.Get<AreaProgress>()->SetState(isInMist ? eAPS_Mist : eAPS_Cloud, rule->m_UnlockLevel, rule->m_UnlockBlockId,
		rule->m_UnlockRequireMagicStick, area);
}

// Returns the area whose sign is under the finger, or 0. A sign may stand over a lake, or over another area.
int TileClouds::AreaOfSignOver(Cell cell, Vec3 finger) const
{
	const Board &board = mMap->board;
	if (board.At(cell) && board.GetLand().IsUnlocked(cell))
		return 0;
	for (int area : board.GetLand().LockedAreas()) {
		const Ref<Object> marker = mMarkers->Find(MarkerName(area));
		if (marker && marker->Get<AreaProgress>()->IsOver(finger))
			return area;
	}
	return 0;
}

int TileClouds::CloudBlocksClicked(Cell cell, std::optional<Vec3> finger)
{
	const Land &land = mMap->board.GetLand();
	const int sign = finger ? AreaOfSignOver(cell, *finger) : 0;
	const int area = sign || !land.Contains(cell) || land.IsUnlocked(cell) ? sign : land.At(cell).area;
	const Ref<OrientedBlock> rule = GameElements::Template(area);
	const bool isFar = rule && rule->m_UnlockLevel > reached::Level() + LevelsAhead;
	Breathe(isFar ? 0 : area);
	return mBreathing;
}

void TileClouds::LetRest()
{
	if (mBreathing != 0)
		Breathe(0);
}

void TileClouds::Breathe(int area)
{
	mBreathing = area;
	const Land &land = mMap->board.GetLand();
	for (int other : land.LockedAreas()) {
		for (Cell cell : land.CellsOf(other)) {
			const Ref<Object> cloud = At(cell);
			if (Ref<ScaleTween> breath = cloud ? cloud->Get<ScaleTween>() : nullptr) {
				breath->ResetToStart();
				Destroy(breath);
			}
			if (Ref<TweenShaderColor> shade = cloud ? cloud->GetBelow<TweenShaderColor>(true) : nullptr) {
				shade->ResetToStart();
				DestroyNow(shade);
			}
			if (!cloud || other != area)
				continue;
			auto &breath = cloud->Add<ScaleTween>();
			breath.from = cloud->LocalScale();
			breath.to = breath.from * 1.15f;
			breath.style = TweenStyle::BackAndForth;
			breath.PlayForward();
			if (const Ref<MeshRenderer> picture = cloud->GetBelow<MeshRenderer>(true)) {
				const Color tint = picture->material.GetColor("_TintColor");
				TweenShaderColor::Begin(
					picture->GetObject(), breath.duration, {tint.r * Shade, tint.g * Shade, tint.b * Shade, tint.a})
					.style = TweenStyle::BackAndForth;
			}
		}
	}
}

Ref<Object> TileClouds::FindTaskCloud() const
{
	Ref<Object> first;
	int level = 0;
	for (int area : mMap->board.GetLand().LockedAreas()) {
		const Ref<Object> marker = mMarkers->Find(MarkerName(area));
		const Ref<OrientedBlock> rule = GameElements::Template(area);
		if (marker && rule && (!first || rule->m_UnlockLevel < level)) {
			first = marker;
			level = rule->m_UnlockLevel;
		}
	}
	return first;
}

Ref<Object> TileClouds::PathCreateCouldBlockAt(Cell cell, int area)
{
	Land &land = mMap->board.GetLand();
	if (!land.Contains(cell))
		return nullptr;
	Land::Patch patch = land.At(cell);
	patch.area = area;
	land.Set(cell, patch);
	land.LockArea(area);
	return Put(land, cell, "yun_1");
}

Ref<Object> TileClouds::FindUnlockPoint(int area)
{
	return FindObject("/Editor/MapRoot/LevelRoot/Level_" + std::to_string(area));
}

Routine TileClouds::DelaySetActive(float seconds, Cell cell, bool isShown)
{
	co_await Seconds(seconds);
	const Ref<Object> block = mElements->GetBlock(cell);
	if (const Ref<Object> progress = block ? block->Find("BlockProsess") : nullptr)
		progress->SetActive(isShown);
}
