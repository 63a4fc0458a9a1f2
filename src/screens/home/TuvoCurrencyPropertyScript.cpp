#include "screens/home/TuvoCurrencyPropertyScript.h"

#include "config/ItemFactory.h"
#include "core/AssetBundleMgr.h"
#include "core/GlobalEventManager.h"
#include "engine/DrawContext.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "garden/OpenMap.h"
#include "screens/home/CounterFlight.h"
#include "screens/home/TuvoCurrencyPropertyItemScript.h"
#include "windows/Dusk.h"
#include "windows/UIRootCacheManager.h"

#include <algorithm>

DESCRIBE(TuvoCurrencyPropertyScript, mGrid)

namespace {
// Returns a name like those of spreadsheet columns: A, B ... Z, AA, AB ...
std::string ColumnName(int number)
{
	std::string name;
	for (; number > 0; number = (number - 1) / 26)
		name.insert(name.begin(), char('A' + (number - 1) % 26));
	return name;
}

Ref<TuvoCurrencyPropertyScript> OfHomeScreen()
{
	Ref<Object> bar = FindObject("/UILoginRoot/Panel/Container/TopRight/CurrencyProperty");
	return bar ? bar->Get<TuvoCurrencyPropertyScript>() : nullptr;
}
}

void TuvoCurrencyPropertyScript::OnCreated()
{
	mDusk = GetObject().GetOrAdd<Dusk>();
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_UI_WORKERS_REFRESH, Bind<&TuvoCurrencyPropertyScript::HandleWorkersEvent>(this))
		.SubscribeEvent(EVENT_UI_PROPERTY_SHOW, Bind<&TuvoCurrencyPropertyScript::SetDisplay>(this))
		.SubscribeEvent(EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&TuvoCurrencyPropertyScript::HandleNews>(this))
		.SubscribeEvent(EVENT_LEVEL_CHANGE, Bind<&TuvoCurrencyPropertyScript::HandleNews>(this));
}

std::vector<int> TuvoCurrencyPropertyScript::ItemsOf(eMapMode map)
{
	switch (map) {
	case eMM_Instancing1:
		return {CounterItem::Diamonds, CounterItem::Gold, CounterItem::Conch, CounterItem::Clover, CounterItem::Flower};
	case eMM_ActivityMap:
		return {CounterItem::Diamonds, CounterItem::Gold, CounterItem::ActivityEnergy};
	default:
		return {CounterItem::Diamonds, CounterItem::Gold, CounterItem::MagicSticks, CounterItem::Energy,
			CounterItem::Workers};
	}
}

// Existing cells are used again; those that are left over wait outside the grid.
void TuvoCurrencyPropertyScript::SetDisplay(const std::vector<int> &items)
{
	const auto old = GetObject().GetAllBelow<TuvoCurrencyPropertyItemScript>(true);
	for (const auto &cell : old) {
		cell->GetObject().SetActive(false);
		cell->GetObject().SetParent(GetObject());
	}
	const int count = items.size();
	for (int i = 0; i < count; i++) {
		Ref<Object> cell =
			i < int(old.size())
				? Ref<Object>(old[i]->GetObject())
				: CopyInactive(AssetBundleMgr::GetAssetObject(BundleKind::Ui, "CurrencyItem").Template());
		cell->SetParent(mGrid->GetObject());
		cell->SetName(ColumnName(count - i));
		cell->SetActive(true);
		cell->Get<TuvoCurrencyPropertyItemScript>()->SetDisplay(items[i]);
	}
	mGrid->LayOut();
}

void TuvoCurrencyPropertyScript::ShowItems(Object &window, const std::vector<int> &items)
{
	const auto wish = std::ranges::find_if(*wishes, [&](const Wish &other) { return other.window == window; });
	if (wish == wishes->end()) {
		UIRootCacheManager::PayAtEnd(window, [ended = Ref<Object>(window)] { GiveBack(ended); });
		wishes->push_back({window, items});
	} else if (wish->items == items) {
		return; // redrawn now, they would not wait for icons on their way
	} else {
		wish->items = items; // another window may lie over it by now
	}
	ShowLastWish();
}

void TuvoCurrencyPropertyScript::GiveBack(const Ref<Object> &window)
{
	if (std::erase_if(*wishes, [&](const Wish &wish) { return wish.window == window; }) > 0)
		ShowLastWish();
}

// Shows the counters of the last open window that needs its own, or else those of the map.
void TuvoCurrencyPropertyScript::ShowLastWish()
{
	std::erase_if(*wishes, [](const Wish &wish) { return !wish.window || wish.window->IsMarked(); });
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_UI_PROPERTY_SHOW, wishes->empty() ? ItemsOf(OpenMap::m_MapMode) : wishes->back().items);
}

bool TuvoCurrencyPropertyScript::IsBeforeWindow()
{
	return std::ranges::any_of(*wishes, [](const Wish &wish) { return bool(wish.window); });
}

void TuvoCurrencyPropertyScript::Refresh(ePropId counter)
{
	if (Ref<TuvoCurrencyPropertyItemScript> cell = GetItem(counter))
		cell->UpdateData();
}

void TuvoCurrencyPropertyScript::RefreshAll()
{
	for (const auto &cell : mGrid->GetObject().GetAllBelow<TuvoCurrencyPropertyItemScript>())
		cell->UpdateData();
}

void TuvoCurrencyPropertyScript::Refresh()
{
	if (Ref<TuvoCurrencyPropertyScript> bar = OfHomeScreen())
		bar->RefreshAll();
}

Ref<TuvoCurrencyPropertyItemScript> TuvoCurrencyPropertyScript::GetItem(int item) const
{
	for (const auto &cell : mGrid->GetObject().GetAllBelow<TuvoCurrencyPropertyItemScript>(true))
		if (cell->ItemID() == item)
			return cell;
	return nullptr;
}

Ref<TuvoCurrencyPropertyItemScript> TuvoCurrencyPropertyScript::GetItem(ePropId counter) const
{
	const auto &row = ItemFactory::GetInstance().GetItemOfCounter(counter);
	return row ? GetItem(row->mID) : nullptr;
}

int TuvoCurrencyPropertyScript::GetUICurrentValue(ePropId counter) const
{
	const Ref<TuvoCurrencyPropertyItemScript> cell = GetItem(counter);
	return cell ? cell->ShownCount() : 0;
}

void TuvoCurrencyPropertyScript::WorkerPropertyFingerShowState(bool isShown)
{
	Ref<TuvoCurrencyPropertyScript> bar = OfHomeScreen();
	Ref<TuvoCurrencyPropertyItemScript> workers = bar ? bar->GetItem(CounterItem::Workers) : nullptr;
	if (!workers)
		return;
	if (isShown)
		workers->UpdateData();
	workers->OnFingerState(isShown);
}

void TuvoCurrencyPropertyScript::HandleWorkersEvent()
{
	if (Ref<TuvoCurrencyPropertyItemScript> workers = GetItem(CounterItem::Workers))
		workers->UpdateData();
}

Ref<Object> TuvoCurrencyPropertyScript::WindowBelow()
{
	return wishes->empty() ? nullptr : wishes->back().window;
}

// Whether the counters are dimmed, as their window is when another one covers it.
bool TuvoCurrencyPropertyScript::IsInDusk()
{
	const Ref<Object> window = WindowBelow();
	const Ref<Object> root = window ? window->Find("Root") : nullptr;
	const Ref<Dusk> dusk = root ? root->Get<Dusk>() : nullptr;
	return dusk && dusk->Depth() > 0;
}

// Draws the counters at their window's depth, so that what covers the window covers them, too.
void TuvoCurrencyPropertyScript::OnDrawBelow(DrawContext &context)
{
	if (const Ref<Object> window = WindowBelow())
		context.TakeOrderOf(*window);
}

void TuvoCurrencyPropertyScript::OnLate()
{
	mDusk->Fall(IsInDusk());
	if (mHasNews && !counterFlight::IsAnyToCome()) {
		mHasNews = false;
		RefreshAll();
	}
}
