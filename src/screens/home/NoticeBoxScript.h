#pragma once

#include "windows/FenroUI.h"

class Label;

// Explains an element that the player has found for the first time, in two lines.
class NoticeBoxScript : public FenroUI {
public:
	// As soon as no other window is open. The notice is a row of the table "NoticeBox".
	static void OpenTask(int iNoticeID);

private:
	void SetDisplay(int iNoticeID);

	Ref<Label> mLabelDes;
	Ref<Label> mLabelDes2;

	DESCRIBED(NoticeBoxScript, FenroUI)
};
