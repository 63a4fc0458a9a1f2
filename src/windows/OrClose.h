#pragma once

#include "windows/FenroUI.h"

// Runs a step that a window needs before it can be seen. If the step throws, the window closes: the player could press
// nothing in it, and all other windows would wait for it.
template <class Step>
void OrClose(FenroUI &window, Step step)
{
	try {
		step();
	} catch (...) {
		window.OnCloseAnimation();
		throw;
	}
}
