#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <optional>
#include <vector>

class Object;
struct Func;

// What open windows show of themselves while they lie over each other. Dusk falls on the game once, and on all windows
// but the topmost; of those neither the ribbon nor the cross peeps out. UIRootCacheManager asks for it after each
// change.
namespace windowLook {
// A window that has just been made: how dark its own backdrop is.
void Remember(Func &window);
// All that are open, the last one on top, and a message box over them.
void Show(const std::vector<Func> &open);
// Something lies over this one, or no longer.
void Cover(const Object &window, bool isCovered);
// It closes, and may be kept for another time.
void Restore(const Func &window);
// Where the topmost window will stand, seen from there: its paper with the ribbon, and with a button that hangs over
// the lower rim. None while there is only the board.
std::optional<Rect> AreaOfTop(const Object &place);
// An older window ends now, with all that it does. Only its picture goes before the player's eyes.
void FadeAway(const Ref<Object> &window);
}
