#pragma once

#include "engine/PerRun.h"
#include "windows/FenroUI.h"

#include <set>

class Label;

// The window that explains, in two lines, an element that the player has found for the first time.
class NoticeBoxScript : public FenroUI {
public:
	// Shows a row of the table "NoticeBox" when the player has played for a while (WindowTurn::AfterPlay).
	static void OpenTask(int iNoticeID);
	// Drops a notice that still waits, as the player has found out by himself.
	static void Spare(int iNoticeID) { waiting->erase(iNoticeID); }

private:
	inline static PerRun<std::set<int>> waiting;

	void SetDisplay(int iNoticeID);

	Ref<Label> mLabelDes;
	Ref<Label> mLabelDes2;

	DESCRIBED(NoticeBoxScript, FenroUI)
};
