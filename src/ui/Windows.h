#pragma once

#include "ui/enFuncName.h"

#include <string_view>

// What happens to a window that has closed.
enum class WindowEnd {
	Destroyed,
	Hidden,   // kept, and shown again at the next opening
	Detached, // destroyed too, but out of every look-up at once
};

// All that differs between the windows of the game as far as opening, stacking and closing go.
struct WindowRow {
	// For windows that are not on the stack of screens.
	static constexpr enFuncName OffTheStack = enFuncName_Max;

	std::string_view className; // of the screen, or of the opener of an older window
	enFuncName id;
	std::string_view templateName;
	bool hidesBelow = false; // the screen right below is hidden while this one is open
	WindowEnd end = WindowEnd::Destroyed;
};

// Null when there is no such window.
const WindowRow *FindWindow(std::string_view className);
const WindowRow *FindWindow(enFuncName id);
