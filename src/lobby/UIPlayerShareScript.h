#pragma once

#include "windows/UIWindowSgl.h"

class Label;
struct EventArgs_QueryAssetsInfo;
enum class enClickType;

// The player's link for friends, what it has brought, and the words that go with it.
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
	// If the start-up document has switched this off, the player is only told so.
	static void Open();

	DESCRIBED(UIPlayerShareSgl, WindowOpener)
};
