#pragma once

#include "engine/PerRun.h"
#include "windows/FenroUI.h"

#include <set>

class Label;

// Explains an element that the player has found for the first time, in two lines.
class NoticeBoxScript : public FenroUI {
public:
	// Waits until the player has played for a while (WindowTurn::AfterPlay). The notice is a row of the table
	// "NoticeBox".
	static void OpenTask(int iNoticeID);
	// The player has found out by himself: a notice that still waits is dropped.
	static void Spare(int iNoticeID) { waiting->erase(iNoticeID); }

private:
	inline static PerRun<std::set<int>> waiting;

	void SetDisplay(int iNoticeID);

	Ref<Label> mLabelDes;
	Ref<Label> mLabelDes2;

	DESCRIBED(NoticeBoxScript, FenroUI)
};
