#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/ui/TouchListener.h"

#include <string>
#include <vector>

class Label;
class Sprite;
class UITabList;

// One tab of a window.
class UITabListItem : public Component, public TouchListener {
public:
	int mIndex = 0;          // its number, which the window gives it
	Ref<Object> mContextObj; // its page, if the window gives it one; the list itself neither shows nor hides it

	// Filled in by the template.
	Ref<Label> mTitle;
	Ref<Label> mNum;
	Ref<Sprite> mSprite;
	Ref<Sprite> mSpriteIcon;

	// Gives the tab the default look, for windows that do not draw their tabs themselves. An empty text leaves the
	// template's text.
	void SetDisplay(const std::string &strTitle, const std::string &strNum, bool bSelected);

	void TouchClicked() override;

protected:
	void OnCreated() override;

	DESCRIBED(UITabListItem, Component)
};

// The tabs of a window, of which one is chosen. The window says what they are, and is notified which one is chosen:
//
//     mTabList->SetTabList({0, 1, 2});
//     mTabList->onTabDelegate.Add(Bind<&FenroMarketScript::ShowPage>(this));
//     mTabList->SetDisplay(0);
//
// It may also say how each looks, chosen or not:
//
//     mTabList->SetDisplay(0, Bind<&FenroOrderShopScript::OnShopTab1Change>(this));
class UITabList : public Component {
public:
	using StateHandler = Handler<UITabListItem &, bool>;

	Multicast<int> onTabDelegate; // raised when a tab is chosen, by a touch or by OnTapClick

	// Sets the numbers of the tabs, in order. The title of a tab is the text with its number. Tabs that are left over
	// are hidden.
	void SetTabList(const std::vector<int> &tabList, const std::vector<Ref<Object>> &objs = {});
	// Also shows a number on each tab.
	void SetTabList(const std::vector<int> &tabList, const std::vector<int> &tabNumList);
	// Gives the tabs other texts as titles.
	void SetTabListAndName(const std::vector<int> &tabList, const std::vector<int> &tabListName);
	// Shows all tabs, one of them chosen. A handler is called for each of them, at once and whenever one is chosen.
	void SetDisplay(int iDefaultIndex, StateHandler onSetState = {});
	// Chooses a tab, as a touch does.
	void OnTapClick(int index);

	std::vector<Ref<UITabListItem>> mListItem; // filled in by the template

private:
	void Show(int chosen);

	std::vector<int> mTabList; // the numbers of the titles' texts
	std::vector<int> mTabNumList;
	StateHandler mOnSetState;

	DESCRIBED(UITabList, Component)
};
