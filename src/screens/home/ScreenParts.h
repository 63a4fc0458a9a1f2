#pragma once

#include "engine/Ref.h"

#include <string>
#include <string_view>

class Object;

// The parts of the screens over the boards (UILogin, UINewMap). Some are doors, which is what the code calls buttons
// that open a window. All parts are named by their paths below "Panel/Container", which the tutorial uses as well.
namespace screenParts {
Ref<Object> Find(const Object &screen, std::string_view name); // null if the screen has no such part
void Show(const Object &screen, std::string_view name, bool isShown);
// Shows or hides the red dot of a door, and the glow around it.
void ShowRed(const Object &screen, const std::string &door, bool isShown);
// Shows a door that is there for a limited time, with the time that is left. Returns true when the door has just come
// or gone.
bool ShowCountdown(const Object &screen, const std::string &door, int seconds);
// Shows a switch of any window (the piece Switch) as on or off.
void ShowSwitch(Object &button, bool isOn);
}
