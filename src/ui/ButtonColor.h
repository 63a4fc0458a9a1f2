#pragma once

class Label;
class Sprite;

// The colours that buttons of the kit have (docs/windows.md says which is for what), for those that change with what
// they do.
enum class ButtonColor { Green, Sand, Blue, Grey, Orange };

// The button, and the line around its letters.
void SetButtonColor(Sprite &button, Label &words, ButtonColor color);
