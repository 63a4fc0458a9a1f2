#pragma once

#include "core/QVMonoSignleton.h"
#include "ui/MessageBoxData.h"

#include <deque>

// What the player must not miss, one thing after the other. A box does not survive the change of a scene, so each comes
// back until it has been answered. The texts are those that are built in (see StartBox.h).
class Announcements : public QVMonoSignleton<Announcements> {
public:
	struct Announcement {
		int text = 0;
		int left = 0; // none: one button, to say that it was read
		int right = 0;
		OnEventCallBack answer;
		bool holdsRoad = false; // the sign-in waits for the answer; all others wait for the board
	};
	// One with the same text takes the place of the first.
	void Add(Announcement announcement);
	// Nobody needs this answer any more: its question goes, also from the screen. False when it was not asked.
	bool Withdraw(const OnEventCallBack &answer);

protected:
	void OnFrame() override;

private:
	void Show(const Announcement &announcement);
	void OnAnswer(enClickType button);

	std::deque<Announcement> mWaiting;

	DESCRIBED(Announcements, Component)
};
