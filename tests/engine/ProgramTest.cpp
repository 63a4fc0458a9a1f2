#include "engine/Program.h"
#include "engine/Files.h"
#include "engine/World.h"
#include "engine/input/Touches.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstring>

namespace {
void PressKey(SDL_Scancode place, SDL_Keycode letter, int held, const char *typed)
{
	SDL_Event key{.type = SDL_KEYDOWN}, text{.type = SDL_TEXTINPUT};
	key.key.keysym = {place, letter, Uint16(held), 0};
	std::strcpy(text.text.text, typed);
	SDL_PushEvent(&key);
	if (*typed)
		SDL_PushEvent(&text);
}
}

// With a keyboard of another alphabet, some desktops also send the letter of a shortcut as a typed text, others do not.
// Several of these events may come in one frame.
TEST(Program, KeyboardsOfOtherAlphabetsPasteAndType)
{
	SDL_InitSubSystem(SDL_INIT_EVENTS);
	SetSavedFolder(testing::TempDir() + "program");
	std::string heard;
	RunProgram({.isHeadless = true, .isFast = true, .frames = 1}, [&heard] {
		Input::onText.Add([&heard](const std::string &text) { heard += text; });
		Input::onKey.Add([&heard](Input::Key key, bool) { heard += key == Input::Key::Paste ? "[paste]" : "[other]"; });
		PressKey(SDL_SCANCODE_V, 0x43c, KMOD_LCTRL, "м");
		PressKey(SDL_SCANCODE_B, 0x438, 0, "и");
		PressKey(SDL_SCANCODE_V, 0x43c, KMOD_LCTRL, "");
		PressKey(SDL_SCANCODE_V, 0x43c, 0, "м");
		return true;
	});
	EXPECT_EQ(heard, "[paste]и[paste]м");
	SetSavedFolder("");
	SDL_QuitSubSystem(SDL_INIT_EVENTS);
}
