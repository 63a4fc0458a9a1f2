#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <optional>
#include <vector>

class Object;
struct Func;

// How open windows look while they lie over each other. The game is darkened once, and so are all windows but the
// topmost; their ribbons and crosses are hidden. UIRootCacheManager calls this after each change.
namespace windowLook {
// Notes how dark the own backdrop of a new window is.
void Remember(Func &window);
// Gives all open windows their look. The last one is on top, which may be a message box.
void Show(const std::vector<Func> &open);
// Changes the look of a window that is covered by another one, or no longer is.
void Cover(const Object &window, bool isCovered);
// Makes the backdrop of a closing window as dark as it was at first, as the window may be kept for the next opening.
void Restore(const Func &window);
// Returns the area of the topmost window once it has opened, in the plane of `place`: its paper with the ribbon, and
// with a button that hangs over the lower rim. Returns nothing while no window is open.
std::optional<Rect> AreaOfTop(const Object &place);
// Ends an older window with all that it does. Only its picture stays for a moment, and fades away.
void FadeAway(const Ref<Object> &window);
}
