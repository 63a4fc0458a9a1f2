#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "windows/UIWindowSgl.h"

#include <string>

class Label;

// Shows the news of the game.
class UIAnnouncementScript : public Component {
public:
	// Shows the text. The callback is called when the player closes the news.
	void Open(const std::string &news, Handler<> callback);
	void SetDisplay(const std::string &news);
	// Fetches the news and shows them. When there is no address or no text, nothing opens, and the callback is not
	// called.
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
