#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/ui/TouchListener.h"

#include <vector>

class Label;
class Sprite;
class UITabList;

// One tab of a window.
class UITabListItem : public Component, public TouchListener {
public:
	int mIndex = 0;          // its number, which the window gives it
	Ref<Object> mContextObj; // what shows while it is chosen, if the window gives it that

	// Filled in by the template.
	Ref<Label> mTitle;
	Ref<Sprite> mSprite;
	Ref<Sprite> mSpriteIcon;

	void TouchClicked() override;

protected:
	void OnCreated() override;

	DESCRIBED(UITabListItem, Component)
};

// The tabs of a window, of which one is chosen. The window says what they are and how each looks, chosen or not:
//
//     mTabList->SetTabList({0, 1, 2});
//     mTabList->SetDisplay(0, Bind<&FenroOrderShopScript::OnShopTab1Change>(this));
class UITabList : public Component {
public:
	using StateHandler = Handler<UITabListItem &, bool>;

	// The numbers of the tabs, in order. Tabs beyond them are hidden.
	void SetTabList(const std::vector<int> &tabList, const std::vector<Ref<Object>> &objs = {});
	// From now on the handler is called for every tab, at once and whenever one is chosen.
	void SetDisplay(int iDefaultIndex, StateHandler onSetState);
	// Chooses a tab, as a touch does.
	void OnTapClick(int index);

	std::vector<Ref<UITabListItem>> mListItem; // filled in by the template

private:
	StateHandler mOnSetState;

	DESCRIBED(UITabList, Component)
};
