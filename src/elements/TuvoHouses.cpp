#include "elements/TuvoHouses.h"

#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "elements/Tuvo.h"
#include "elements/TuvoLayer.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "garden/ElementFactory.h"

#include <algorithm>
#include <tuple>

DESCRIBE(TuvoHouses)

namespace {
// Returns for how many seconds a worker sleeps in a house; 0 if this is no house.
int SleepTimeOf(const Object &house)
{
	return ElementFactory::GetInstance().KindItem(TileMapEdit::GetBlockId(house)).mSleepTime;
}

Cell HouseCell(const Object &house)
{
	const Piece *piece = TileMapEditorManager::instance->GetBoard()->Find(TileMapEdit::PieceOf(house));
	return piece ? piece->area.anchor : Cell();
}
}

void TuvoHouses::OnCreated()
{
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_MAP_SLEEP_SPEED_UP_AD, Bind<&TuvoHouses::HandleSleepSpeedupAD>(this));
	events.SubscribeEvent(EVENT_MAP_SLEEP_SPEED_UP_DIAMOND, Bind<&TuvoHouses::HandleSleepSpeedupDiamond>(this));
}

TuvoHouses::House *TuvoHouses::Find(const Object &house)
{
	const auto found =
		std::ranges::find_if(m_sleepInfo, [&](const House &entry) { return entry.block.Get() == &house; });
	return found == m_sleepInfo.end() ? nullptr : &*found;
}

void TuvoHouses::Forget(const Object &house)
{
	std::erase_if(m_sleepInfo, [&](House &entry) {
		if (entry.block.Get() != &house)
			return false;
		Destroy(entry.buttons);
		return true;
	});
}

void TuvoHouses::OnFrame()
{
	for (House &house : m_sleepInfo) {
		if (!house.block) {
			for (const Ref<Tuvo> &tuvo : std::exchange(house.sleepers, {}))
				if (tuvo)
					tuvo->InterruptSleep();
			continue;
		}
		const Cell cell = HouseCell(*house.block);
		if (cell == house.cell)
			continue;
		house.cell = cell;
		for (const Ref<Tuvo> &tuvo : house.sleepers)
			tuvo->SetPlace(boardView::PlaceOf(TileMapEditorManager::instance->GetBoard()->GetLand(), cell));
	}
	std::erase_if(m_sleepInfo, [](const House &house) { return !house.block; });
}

bool TuvoHouses::DoSleep(Tuvo &tuvo)
{
	const Ref<Object> house = tuvo.m_SleepingTarget;
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Cell cell = boardView::CellAt(manager->GetBoard()->GetLand(), tuvo.GetObject().LocalPosition());
	if (!house || SleepTimeOf(*house) <= 0 || manager->Elements()->GetBlockEx(cell) != house) {
		tuvo.m_SleepingTarget = nullptr;
		tuvo.SetSleepLeft(0);
		return false;
	}
	House *entry = Find(*house);
	if (!entry) {
		entry = &m_sleepInfo.emplace_back(House{.block = house, .cell = HouseCell(*house)});
		entry->buttons = AddChild(*house, AssetBundleMgr::GetAssetObject(BundleKind::Ui, "SleepProsess").Template());
	}
	std::erase(entry->sleepers, Ref(tuvo));
	entry->sleepers.push_back(tuvo);
	tuvo.SetSleepLeft(SleepTimeOf(*house));
	return true;
}

void TuvoHouses::InterruptSleep(Tuvo &tuvo, bool remove)
{
	const Ref<Object> house = tuvo.m_SleepingTarget;
	House *entry = house ? Find(*house) : nullptr;
	if (!entry)
		return;
	tuvo.InterruptSleep();
	if (!remove)
		return;
	std::erase(entry->sleepers, Ref(tuvo));
	if (entry->sleepers.empty())
		Forget(*house);
}

Ref<Object> TuvoHouses::FindSleepBlock(const Tuvo &tuvo) const
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Vec3 here = tuvo.GetObject().LocalPosition();
	std::tuple<int, float, Ref<Object>> best;
	for (PieceId piece : manager->GetBoard()->Pieces()) {
		const Ref<Object> house = manager->Elements()->BlockOf(piece);
		const int seconds = house ? SleepTimeOf(*house) : 0;
		if (seconds <= 0)
			continue;
		const int wait = seconds * (GetCurSleepTuvoInHouse(*house) + 1);
		const float distance = glm::distance(house->LocalPosition(), here);
		const auto &[leastWait, leastDistance, found] = best;
		if (!found || std::tuple(wait, distance) < std::tuple(leastWait, leastDistance))
			best = {wait, distance, house};
	}
	return std::get<2>(best);
}

int TuvoHouses::GetCurSleepTuvoInHouse(const Object &house)
{
	return std::ranges::count_if(TuvoLayer::GetInstance().Tuvos(),
		[&](const Ref<Tuvo> &tuvo) { return tuvo->m_SleepingTarget.Get() == &house; });
}

float TuvoHouses::GetTotalSleepTime(const Object &house) const
{
	const House *entry = Find(house);
	if (!entry || entry->sleepers.empty())
		return 0;
	return entry->sleepers[0]->SleepLeft() + SleepTimeOf(house) * float(entry->sleepers.size() - 1);
}

std::vector<Ref<Object>> TuvoHouses::FindTuvoHouseInSleeping() const
{
	std::vector<Ref<Object>> houses;
	for (const House &house : m_sleepInfo)
		if (house.block && !house.sleepers.empty())
			houses.push_back(house.block);
	return houses;
}

bool TuvoHouses::IsAllTuvosSleeping()
{
	return std::ranges::all_of(
		TuvoLayer::GetInstance().Tuvos(), [](const Ref<Tuvo> &tuvo) { return tuvo->IsSleeping(); });
}

void TuvoHouses::FinishOneSleep(Object &house)
{
	House *entry = Find(house);
	if (!entry || entry->sleepers.empty())
		return;
	const auto strongest = std::ranges::max_element(entry->sleepers, {}, &Tuvo::m_maxEnergy);
	const Ref<Tuvo> tuvo = *strongest;
	entry->sleepers.erase(strongest);
	tuvo->FinishSleep();
	if (entry->sleepers.empty())
		Forget(house);
}

void TuvoHouses::FinishAllSleep(Object &house)
{
	const House *entry = Find(house);
	const std::vector<Ref<Tuvo>> sleepers = entry ? entry->sleepers : std::vector<Ref<Tuvo>>();
	Forget(house);
	for (const Ref<Tuvo> &tuvo : sleepers)
		tuvo->FinishSleep();
}

void TuvoHouses::tickSleep(Object &house, int timeMs)
{
	House *entry = Find(house);
	if (!entry)
		return;
	for (int seconds = timeMs / 1000; seconds > 0 && !entry->sleepers.empty(); seconds--) {
		const Ref<Tuvo> first = entry->sleepers.front();
		if (first->TickSleeping(1) > 0)
			continue;
		entry->sleepers.erase(entry->sleepers.begin());
		first->FinishSleep();
	}
	if (entry->sleepers.empty())
		Forget(house);
}

Ref<Object> TuvoHouses::CurrentAdSleepRoom()
{
	if (!currentAdSleepRoom || !Find(*currentAdSleepRoom)) {
		const std::vector<Ref<Object>> houses = FindTuvoHouseInSleeping();
		currentAdSleepRoom = houses.empty() ? nullptr : houses[RandomInt(0, houses.size())];
	}
	return currentAdSleepRoom;
}

void TuvoHouses::HandleSleepSpeedupAD(const Ref<Object> &house)
{
	if (house)
		FinishOneSleep(*house);
}

void TuvoHouses::HandleSleepSpeedupDiamond(const Ref<Object> &house)
{
	if (house)
		FinishAllSleep(*house);
}
