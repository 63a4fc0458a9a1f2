#pragma once

#include "ui/UIMessageBoxScript.h"
#include "windows/UIWindowSgl.h"

struct EventArgs_Buy_ShopItem_Finish;

// Asks the player something or tells something that must be read. There is one box: a second opening takes its place,
// so a callback may ask the next question right away.
//
//     UIMessageBoxSgl::Open({.mTitle = title, .mContent = question}, Bind<&FenroOrderScript::OnAnswer>(this));
//
// The box only reports the answer. The callback closes it with PopHidden.
class UIMessageBoxSgl : public UIWindowSgl<UIMessageBoxSgl, UIMessageBoxScript> {
public:
	// Without a callback any answer closes the box.
	static void Open(const MessageBoxData &messageBoxData, OnEventCallBack callback = {});
	// Says what the player has too little of, and where to get more.
	static void Open(enMessageGetMoreType type, const std::string &btnstr = {});
	// Closes the box a moment later, unless it is opened again.
	static void Hidden();
	static void PopHidden() { Hidden(); }

protected:
	void OnCreated() override;

private:
	static Ref<UIMessageBoxScript> OpenBox();
	void DoHidden();
	void HandleBought(const EventArgs_Buy_ShopItem_Finish &bought);

	DESCRIBED(UIMessageBoxSgl, WindowOpener)
};

// A second message box, for a question beside the first one. Hidden() closes it at once.
class UIAIMessageBoxSgl : public UIWindowSgl<UIAIMessageBoxSgl, UIMessageBoxScript> {
public:
	static void Open(const MessageBoxData &messageBoxData, OnEventCallBack callback = {});

	DESCRIBED(UIAIMessageBoxSgl, WindowOpener)
};
