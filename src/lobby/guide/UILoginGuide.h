#pragma once

#include "windows/UIWindowSgl.h"

#include <vector>

// What a new player of the battles is told first, page by page. The first page is read aloud; the player can go on when
// the voice has finished. He can also skip the guide, which the server is told.
class UILoginGuide : public Component {
public:
	void SetDisplay(int iStep);

	void OnStartGuideClick();
	void OnCoustomFightClick();
	void OnStartFightClick() {}
	void OnLeftBtnClick();  // skips the guide
	void OnRightBtnClick(); // keeps the guide

private:
	void DoStep(int iStep);
	void PlayAudioFinish();

	// Filled in by the template.
	std::vector<Ref<Object>> mGameGuideObjs; // a page for each step
	Ref<Object> mStartStepClose;             // leads on from the first page

	bool isClick = false; // whether a touch leads on by now
	int mIstep = 0;

	DESCRIBED(UILoginGuide, Component)
};

class UILoginGuideSgl : public UIWindowSgl<UILoginGuideSgl, UILoginGuide> {
public:
	static void Open(int iStep);

	DESCRIBED(UILoginGuideSgl, WindowOpener)
};
