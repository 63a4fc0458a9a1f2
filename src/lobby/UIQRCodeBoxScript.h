#pragma once

#include "windows/UIWindowSgl.h"

class FollowButton;
class InputField;
class Label;
class PersonCard;
struct EventArgs_PlayerInfoRefreshInfo;

// Finds another player by the public id that his settings show, to follow him.
class UIQRCodeBoxScript : public Component {
public:
	void Open();

protected:
	void OnCreated() override;

private:
	enum enState { enState_state1, enState_state2, enState_state3 }; // searching, found, not found

	void ShowState(enState state);
	void HandlePlayerInfoRefreshEvent(const EventArgs_PlayerInfoRefreshInfo &event);
	void OnSearchPlayerByUUIDClick();
	void OnBackSearchClick() { ShowState(enState_state1); }
	void OnQRScanClick();
	void OnCloseClick();

	// Filled in by the template.
	Ref<PersonCard> mOwn;
	Ref<InputField> mInputAccount;
	Ref<Object> mLeftWidget1, mLeftWidget2, mLeftWidget3; // by state
	Ref<PersonCard> mFound;
	Ref<Label> mLabelAge;
	Ref<Label> mLabelAccount1, mLabelAccount2; // the id that was found, and the one that was not
	Ref<FollowButton> mFollow;

	enState enType = enState_state1;
	std::string mSearched;

	DESCRIBED(UIQRCodeBoxScript, Component)
};

class UIQRCodeBoxScriptSgl : public UIWindowSgl<UIQRCodeBoxScriptSgl, UIQRCodeBoxScript> {
public:
	static void Open();

	DESCRIBED(UIQRCodeBoxScriptSgl, WindowOpener)
};

// A window for scanning a code. It only says that this device has no camera for that.
class UIQRScan : public Component {
private:
	void OnCloseClick();

	DESCRIBED(UIQRScan, Component)
};

class UIQRScanSgl : public UIWindowSgl<UIQRScanSgl, UIQRScan> {
	DESCRIBED(UIQRScanSgl, WindowOpener)
};
