#pragma once

#include "windows/UINetTips.h"
#include "windows/UIWindowSgl.h"

// Keeps the player from touching anything while the game waits for an answer of the server. It is opened with the
// request and hidden with the answer; hiding it when it is not open does nothing. Nothing is seen of it if the answer
// comes within half a second.
//
//     UINetTipsSgl::Show();
class UINetTipsSgl : public UIWindowSgl<UINetTipsSgl, UINetTips> {
public:
	// With isShow false it stays invisible, and only keeps the player from touching anything until it is hidden.
	static void Show(bool isShow = true);

	DESCRIBED(UINetTipsSgl, WindowOpener)
};
