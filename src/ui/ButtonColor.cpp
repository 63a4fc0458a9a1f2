#include "ui/ButtonColor.h"

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace {
// The same colours as in content/resources/pieces.txt.
constexpr struct {
	const char *sprite;
	int red, green, blue;
} looks[] = {
	{"anniu", 0x24, 0x60, 0x1a},
	{"anniu2", 0x85, 0x48, 0x0f},
	{"button_blue", 0x16, 0x4f, 0x86},
	{"button_grey", 0x54, 0x5f, 0x69},
	{"anniu1", 0x7a, 0x1a, 0x30},
};
}

void SetButtonColor(Sprite &button, Label &words, ButtonColor color)
{
	const auto &look = looks[int(color)];
	button.SetSprite(look.sprite);
	words.outlineColor = {look.red / 255.f, look.green / 255.f, look.blue / 255.f, 1};
}
