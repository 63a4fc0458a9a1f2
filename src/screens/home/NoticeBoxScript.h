#pragma once

#include "windows/FenroUI.h"

class Label;

// The window that explains, in two lines, an element that the player has found for the first time.
class NoticeBoxScript : public FenroUI {
public:
	// Shows a row of the table "NoticeBox" when the player has looked at what he has found, and no other window is
	// open.
	static void OpenTask(int iNoticeID);

private:
	void SetDisplay(int iNoticeID);

	Ref<Label> mLabelDes;
	Ref<Label> mLabelDes2;

	DESCRIBED(NoticeBoxScript, FenroUI)
};
