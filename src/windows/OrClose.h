#pragma once

#include "windows/FenroUI.h"

// For a window that nobody sees before some steps are done. If one of them fails, the window closes: nobody could press
// anything in it, and all others would wait for it.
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
