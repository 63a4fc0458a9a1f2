#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"

#include <string>
#include <vector>

class Label;
class Sprite;

// A bar of tabs that shows the page of the chosen tab, and hides the others. A touch chooses a tab if the tab has a
// Button.
class QVTabControlScript : public Component {
public:
	// Called for every tab, with its index, its label, and whether it is the chosen one.
	using SelectEvent = Handler<int, Label &, bool>;
	void Init(SelectEvent handler) { mTabControlSelectEvent = std::move(handler); }

	void SelectPage(int index);

protected:
	void OnStart() override;

private:
	// Filled in by the template, one for each tab.
	std::vector<Ref<Sprite>> mTabs;
	std::vector<Ref<Label>> mTabLabels;
	std::vector<Ref<Object>> mPages;

	std::string mSelectedSpriteName = "tabbar_selected11";
	std::string mUnselectedSpriteName = "tabbar_selected12";

	SelectEvent mTabControlSelectEvent;

	DESCRIBED(QVTabControlScript, Component)
};
