#pragma once

#include "windows/UINetTips.h"
#include "windows/UIWindowSgl.h"

// The player waits for an answer of the server: opened with the request, and hidden with the answer. Hiding it when it
// is not open does nothing. Meanwhile nothing else can be touched. An answer within half a second comes before anything
// is seen.
//
//     UINetTipsSgl::Show();
class UINetTipsSgl : public UIWindowSgl<UINetTipsSgl, UINetTips> {
public:
	// With isShow false it stays invisible, and only keeps the player from touching anything until it is hidden.
	static void Show(bool isShow = true);

	DESCRIBED(UINetTipsSgl, WindowOpener)
};
