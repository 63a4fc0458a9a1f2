#pragma once

#include "core/QVMonoSignleton.h"
#include "ui/MessageBoxData.h"

#include <deque>

// Shows what the player must not miss, one box after the other. A box does not survive a change of scene, so each comes
// back until it has been answered. The texts are those that are built in (see StartBox.h).
class Announcements : public QVMonoSignleton<Announcements> {
public:
	struct Announcement {
		int text = 0;
		int left = 0; // 0: only one button, to say that it was read
		int right = 0;
		OnEventCallBack answer;
		bool holdsRoad = false; // the sign-in waits for the answer; otherwise the box waits for the board
	};
	// An announcement with the same text as a waiting one takes its place.
	void Add(Announcement announcement);
	// Takes the question with this answer back, also from the screen. False when there was none.
	bool Withdraw(const OnEventCallBack &answer);

protected:
	void OnFrame() override;

private:
	void Show(const Announcement &announcement);
	void OnAnswer(enClickType button);

	std::deque<Announcement> mWaiting;

	DESCRIBED(Announcements, Component)
};
