#pragma once

#include "windows/FenroUI.h"

class Label;

// The note beside the board that explains, in two lines, an element that the player has found for the first time. It
// closes by itself, or by a tap on its heading.
class NoticeBoxScript : public FenroUI {
public:
	// Shows a row of the table "NoticeBox" as soon as no other window is open.
	static void OpenTask(int iNoticeID);

private:
	void SetDisplay(int iNoticeID);

	Ref<Label> mLabelDes;
	Ref<Label> mLabelDes2;

	DESCRIBED(NoticeBoxScript, FenroUI)
};
