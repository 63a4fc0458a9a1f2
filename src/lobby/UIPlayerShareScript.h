#pragma once

#include "windows/UIWindowSgl.h"

class Label;
struct EventArgs_QueryAssetsInfo;
enum class enClickType;

// Shows the player's link for friends, what the link has earned him, and the words that are sent with it.
class UIPlayerShareScript : public Component {
public:
	void Open();

protected:
	void OnCreated() override;

private:
	void SetDisPlay();
	void SendAssetsQurey();
	void HandleQueryAssetsEvent(const EventArgs_QueryAssetsInfo &event);
	void HandleShareMessageEvent(enClickType enType, const std::string &strInput);
	void OnEditBtn();
	void OnPlayerShareBtn();
	void SendDayTaskShare();
	void OnCloseEvent();

	// Filled in by the template.
	Ref<Label> mLabelMyLinks;
	Ref<Label> mTodayGet, mTatolGet;

	std::string mStrEditContext;

	DESCRIBED(UIPlayerShareScript, Component)
};

class UIPlayerShareSgl : public UIWindowSgl<UIPlayerShareSgl, UIPlayerShareScript> {
public:
	// Opens the window. When the start-up document has switched sharing off, only tells the player so.
	static void Open();

	DESCRIBED(UIPlayerShareSgl, WindowOpener)
};
