#pragma once

#include "core/QVMonoSignleton.h"
#include "ui/MessageBoxData.h"

#include <deque>

// Shows messages that the player must not miss, one message box after the other. A box does not survive a change of
// scene, so it is shown again until the player has answered it. The texts are the built-in ones (see StartBox.h).
class Announcements : public QVMonoSignleton<Announcements> {
public:
	struct Announcement {
		int text = 0;
		int left = 0; // the text of the left button; 0 for a single button that confirms the message
		int right = 0;
		OnEventCallBack answer;
		bool holdsRoad = false; // whether the sign-in waits for the answer; other messages wait for the board
	};
	// Adds a message. It replaces a waiting one with the same text.
	void Add(Announcement announcement);
	// Removes the question with this callback, even if it is on the screen. Returns false when there is none.
	bool Withdraw(const OnEventCallBack &answer);

protected:
	void OnFrame() override;

private:
	void Show(const Announcement &announcement);
	void OnAnswer(enClickType button);

	std::deque<Announcement> mWaiting;

	DESCRIBED(Announcements, Component)
};
