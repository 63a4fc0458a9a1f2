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
	// Shows the counters of these rows of the table "Item", from right to left. Their objects are named "A", "B" ...
	// from the left; the tutorial finds them by that.
	void SetDisplay(const std::vector<int> &items);
	// Returns the counters of a map, which are shown while no window needs others.
	static std::vector<int> ItemsOf(eMapMode map);
	// Shows other counters for a window. They stand in front of it, with their plus, until it closes in any way.
	static void ShowItems(Object &window, const std::vector<int> &items);
	// Shows the earlier counters again. To be called before a window closes, if its rewards are to fly to them.
	static void GiveBack(const Ref<Object> &window);
	static bool IsBeforeWindow();
	void Refresh(ePropId counter);
	void RefreshAll();
	// Refreshes the counters of the home screen, if there is one.
	static void Refresh();

	// Return the cell of a counter; null when the bar does not show it.
	Ref<TuvoCurrencyPropertyItemScript> GetItem(int item) const;
	Ref<TuvoCurrencyPropertyItemScript> GetItem(ePropId counter) const;
	// Returns the number that the bar shows for a counter, which is behind the real one while icons fly; 0 when the bar
	// does not show the counter.
	int GetUICurrentValue(ePropId counter) const;

	// Shows or hides the finger that points at the counter of workers on the home screen.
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
	// The counters that open windows need instead of the usual ones. Those of the last window are shown.
	inline static PerRun<std::vector<Wish>> wishes;

	DESCRIBED(TuvoCurrencyPropertyScript, Component)
};
