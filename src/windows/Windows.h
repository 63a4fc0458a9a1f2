#pragma once

#include "engine/Value.h"

#include <initializer_list>
#include <string_view>

enum enFuncName : int; // windows/enFuncName.h

// Opens a window by its number, with what it is about: `OpenWindow(enFuncName_FenroOrder, {order, element,
// secondsLeft})`. This is for code below the screens, which cannot include them, and for windows that tables name. The
// values go to the window's static `Open`, which is named in its DESCRIBE line and takes as many as it wants; what is
// left out is 0 or empty. Lists, records and answers (`OnEventCallBack`) must be of the type that it asks for. For a
// window that is not built yet, the player is told so.
void OpenWindow(enFuncName id, std::initializer_list<Value> about = {});

// Like OpenWindow, for a window that opens by itself: it waits for its turn, by its `OpenTask` if it has one. One that
// is not built yet is left out without a word.
void OfferWindow(enFuncName id, std::initializer_list<Value> about = {});

// What happens to a window that has closed.
enum class WindowEnd {
	Destroyed,
	Hidden,   // kept, and shown again at the next opening
	Detached, // destroyed too, but out of every look-up at once
};

// When a window comes that opens by itself; WindowQueue.h says what all of them wait for.
enum class WindowTurn {
	Next,      // in its turn: the window gives something or celebrates
	Beside,    // in its turn, as a tag beside the board: it only tells something
	OnArrival, // on the player's arrival, else in a pause, but not while a tutorial leads him
	AfterPlay  // in a pause after half a minute of play, but not while a tutorial leads him: it can wait
};

// All that differs between the windows of the game as far as opening, stacking and closing go.
struct WindowRow {
	// The `id` of all windows that are not on the stack of screens.
	static constexpr enFuncName OffTheStack{-1};

	std::string_view className; // the class of the screen, or of the opener of an older window
	enFuncName id;
	std::string_view templateName;
	bool hidesBelow = false; // the screen right below is hidden while this one is open
	WindowEnd end = WindowEnd::Destroyed;
	WindowTurn turn = WindowTurn::Next;
};

// Return null when there is no such window.
const WindowRow *FindWindow(std::string_view className);
const WindowRow *FindWindow(enFuncName id);
