#pragma once

class Label;
class Sprite;

// The colours of buttons (docs/windows.md says what each is for), for buttons whose colour changes with what they do.
enum class ButtonColor { Green, Honey, Blue, Grey, Red };

// Colours the button, and the outline of its letters.
void SetButtonColor(Sprite &button, Label &words, ButtonColor color);
