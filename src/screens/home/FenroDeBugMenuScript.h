#pragma once

#include "windows/FenroUI.h"

// The debug menu of test builds: hides the screens over the boards, or starts again as a new guest.
class FenroDeBugMenuScript : public FenroUI {
public:
	static void Open();

private:
	void SetBtnShow();
	void OnUIShowClick();
	void OnShowMediationDebuggerClick();
	void OnResetAccountClick();

	Ref<Object> mUIObj; // filled in by the template

	DESCRIBED(FenroDeBugMenuScript, FenroUI)
};
