#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "windows/UIWindowSgl.h"

#include <string>

class Label;

// Shows the news of the game.
class UIAnnouncementScript : public Component {
public:
	// The callback is called when the player has closed the news.
	void Open(const std::string &news, Handler<> callback);
	void SetDisplay(const std::string &news);
	// Fetches the news and shows it. Without an address or a text, nothing opens, and nothing is called back.
	static void SetAnnouncement(Handler<> callback);

	void OnCloseClick();

private:
	Ref<Label> mLabelDes; // filled in by the template
	Handler<> onOKCallBack;

	DESCRIBED(UIAnnouncementScript, Component)
};

class UIAnnouncementSgl : public UIWindowSgl<UIAnnouncementSgl, UIAnnouncementScript> {
public:
	static void Open(const std::string &news, Handler<> callback = {});

	DESCRIBED(UIAnnouncementSgl, WindowOpener)
};
