#pragma once

#include "ui/MessageBoxData.h"

// The message boxes of the start, and about a lost connection. They can open before any of the game's data is loaded,
// so they use the built-in texts (see PreRunManager).

// The numbers of these texts.
struct startText {
	enum : int {
		NoServer = 90201,
		GardenUnknown,
		NewGarden,
		FormerIsBack,
		StayHere,
		GoBack,
		NotesFromCopy,
		NotesLost,
		NotesLocked,
		NotesNotWritten,
		NoProfile = 90212,
		Stay = 90214,
		Leave,
		KeyRingLocked,
		LinkLost,
		OnlyFormerKnown,
		OpenFormer,
		AccountHasEnded = 90223,
		AccountIsThere,
		NoSuchService = 59103,
		DiskFull = 10099, // also the text for an error code of the server
	};
};

namespace startBox {
// Opens a box with one button.
void Tell(int text, int button, OnEventCallBack callback, bool hasClose = false);
// Opens a box with two buttons; the right one says yes.
void Ask(int text, int left, int right, OnEventCallBack callback, bool hasClose = false,
	enMessageBoxHarm harm = enMessageBoxHarm::None);
// Asks whether to end the game.
void AskToLeave(OnEventCallBack callback, bool hasClose);
// Returns whether the box that is open now has this callback.
bool IsOpen(const OnEventCallBack &callback);
}
