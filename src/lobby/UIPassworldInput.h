#pragma once

#include "engine/Handler.h"
#include "windows/UIWindowSgl.h"

#include <string>

class Label;
struct EventArgs_FuncInfo;

// A keypad on which the player types the password of a locked room. It shows a star for each digit.
class UIPassworldInput : public Component {
public:
	using Confirm = Handler<const std::string &>; // receives the digits that were typed
	void Open(Confirm c);

	void ProccssKeyPadEvent(const std::string &iValue); // takes a digit, ignores anything else
	void OnKeyPadDelEvent();
	void OnKeyPadBackEvent();
	void OnKeyPadUnLockEvent();

private:
	void RefreshUI();

	Ref<Label> mValue; // filled in by the template

	Confirm confirm;
	std::string passwd;

	DESCRIBED(UIPassworldInput, Component)
};

class UIPassworldInputSgl : public UIWindowSgl<UIPassworldInputSgl, UIPassworldInput> {
public:
	static void Open(UIPassworldInput::Confirm c);

	DESCRIBED(UIPassworldInputSgl, WindowOpener)
};

// An invisible part of the lobby: asks for the password when the player wants to enter a locked room, and sends it to
// the server.
class LockedRoomDoor : public Component {
protected:
	void OnCreated() override;

private:
	void HandlePasswordEvent(const EventArgs_FuncInfo &room);

	DESCRIBED(LockedRoomDoor, Component)
};
