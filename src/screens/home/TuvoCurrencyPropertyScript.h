#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/PerRun.h"
#include "garden/BoardCounters.h"
#include "garden/MapMode.h"

#include <vector>

class Dusk;
class Grid;
class TuvoCurrencyPropertyItemScript;

// The row of counters at the top right of the screens over the boards. Windows that need other counters ask for them
// with ShowItems.
class TuvoCurrencyPropertyScript : public Component {
public:
	// The counters of these rows of the table "Item", from right to left. They are named "A", "B" ... from the left;
	// the tutorial finds them by that.
	void SetDisplay(const std::vector<int> &items);
	// The counters of a map, shown while no window wants others.
	static std::vector<int> ItemsOf(eMapMode map);
	// For a window that needs other counters: they stand in front of it, with their plus, until it closes in any way.
	static void ShowItems(Object &window, const std::vector<int> &items);
	// Called before the window closes, so that its rewards fly to the counters that were there before.
	static void GiveBack(const Ref<Object> &window);
	static bool IsBeforeWindow();
	void Refresh(ePropId counter);
	void RefreshAll();
	// Refreshes the counters of the home screen, if there is one.
	static void Refresh();

	// Null when the bar does not show it.
	Ref<TuvoCurrencyPropertyItemScript> GetItem(int item) const;
	Ref<TuvoCurrencyPropertyItemScript> GetItem(ePropId counter) const;
	// What it shows of a counter, which runs behind the real one while icons fly; 0 for what it does not show.
	int GetUICurrentValue(ePropId counter) const;

	// Points at the offer of workers on the home screen.
	static void WorkerPropertyFingerShowState(bool isShown);

protected:
	void OnCreated() override;
	void OnLate() override;
	void OnDrawBelow(DrawContext &context) override;

private:
	void HandleWorkersEvent();
	void HandleNews() { mHasNews = true; }

	Ref<Grid> mGrid;
	Ref<Dusk> mDusk;
	bool mHasNews = false; // the server's figures or the level have changed; the counters wait for the icons in the air

	struct Wish {
		Ref<Object> window;
		std::vector<int> items;
	};
	static void ShowLastWish();
	static Ref<Object> WindowBelow();
	static bool IsInDusk();
	inline static PerRun<std::vector<Wish>> wishes; // of open windows; the counters stand in front of the last one

	DESCRIBED(TuvoCurrencyPropertyScript, Component)
};
