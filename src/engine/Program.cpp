#include "engine/Program.h"

#include "engine/Audio.h"
#include "engine/Camera.h"
#include "engine/DateTime.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/LogFile.h"
#include "engine/MainQueue.h"
#include "engine/Notebook.h"
#include "engine/Preferences.h"
#include "engine/ProtectedStore.h"
#include "engine/World.h"
#include "engine/draw/Window.h"
#include "engine/input/Touches.h"

#include <SDL.h>
#include <malloc.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <optional>
#include <thread>
#include <utility>
#include <vector>

namespace {
using Clock = std::chrono::steady_clock;

std::chrono::duration<double> FrameTime{1.0 / 30};

constexpr const char *Help = "Fenro, a board game of combining.\n"
							 "\n"
							 "  --headless         play without a window\n"
							 "  --frames N         stop after N frames\n"
							 "  --fast             do not wait for real time\n"
							 "  --screenshot FILE  save the last frame as a PNG picture\n"
							 "  --data DIR         the folder with the game's data\n"
							 "  --scene NAME       show this scene in place of the game, such as Demo\n"
							 "  --lobby            sign in, and show the older game's windows in place of the board\n"
							 "  --help, --version\n";

bool isInBackground = false;

void HandleWindowEvent(const SDL_WindowEvent &event)
{
	switch (event.event) {
	case SDL_WINDOWEVENT_MINIMIZED:
		isInBackground = true;
		Audio::SetSilent(true);
		return World::SetPaused(true);
	case SDL_WINDOWEVENT_RESTORED:
		isInBackground = false;
		Audio::SetSilent(false);
		return World::SetPaused(false);
	// The screen saver is held off for whoever plays, not for a game that lies open beside other work.
	case SDL_WINDOWEVENT_FOCUS_GAINED:
		SDL_DisableScreenSaver();
		return World::SetFocus(true);
	case SDL_WINDOWEVENT_FOCUS_LOST:
		SDL_EnableScreenSaver();
		Input::LoseFocus();
		return World::SetFocus(false);
	}
}

// The mouse counts as finger 0. On a touchscreen each finger gets the lowest free number, from 0.
void HandleMouse(const SDL_Event &event, const Window &window)
{
	if (event.type == SDL_MOUSEWHEEL)
		return Input::Wheel(event.wheel.preciseY);
	if (event.type == SDL_MOUSEMOTION) {
		const Vec2 position = window.ToView({event.motion.x, event.motion.y});
		return event.motion.state & SDL_BUTTON_LMASK ? Input::Touch(TouchPhase::Moved, position)
													 : Input::Pointer(position);
	}
	if (event.button.button == SDL_BUTTON_LEFT)
		Input::Touch(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended,
			window.ToView({event.button.x, event.button.y}));
}

void HandleFinger(const SDL_TouchFingerEvent &event, const Window &window)
{
	static std::vector<SDL_FingerID> fingers;
	auto place = std::ranges::find(fingers, event.fingerId);
	if (place == fingers.end()) {
		auto free = std::ranges::find(fingers, -1);
		place = free == fingers.end() ? fingers.insert(free, event.fingerId) : free;
		*place = event.fingerId;
	}
	const Vec2 position = window.Size() * Vec2(event.x, 1 - event.y);
	const TouchPhase phase = event.type == SDL_FINGERDOWN ? TouchPhase::Began
							 : event.type == SDL_FINGERUP ? TouchPhase::Ended
														  : TouchPhase::Moved;
	Input::Touch(phase, position, place - fingers.begin());
	if (phase == TouchPhase::Ended)
		*place = -1;
}

// Returns the code of a key. On keyboards of other alphabets, a letter key counts as the one that an English keyboard
// has there.
SDL_Keycode LatinKey(const SDL_Keysym &key)
{
	constexpr SDL_Keycode lastLatin = 0x24F;
	const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
	return isLetter && key.sym > lastLatin ? SDLK_a + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

// Returns the letter by which a held key steers, or 0. The arrows count as W, A, S and D, which lie in the same way.
char HeldLetter(SDL_Keycode key)
{
	switch (key) {
	case SDLK_UP:
		return 'w';
	case SDLK_LEFT:
		return 'a';
	case SDLK_DOWN:
		return 's';
	case SDLK_RIGHT:
		return 'd';
	}
	return key >= SDLK_a && key <= SDLK_z ? char(key) : 0;
}

// Drops the letter that a shortcut also types on keyboards of other alphabets, right after the key.
void DropItsLetter()
{
	SDL_Event next;
	if (SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) == 1 && next.type == SDL_TEXTINPUT)
		SDL_PollEvent(&next);
}

void HandleKey(const SDL_KeyboardEvent &event)
{
	const SDL_Keycode key = LatinKey(event.keysym);
	if (event.type == SDL_KEYDOWN && key >= SDLK_a && key <= SDLK_z)
		Input::Letter(char(key));
	if (const char held = HeldLetter(key))
		Input::Hold(held, event.type == SDL_KEYDOWN);
	if (key == SDLK_ESCAPE || key == SDLK_AC_BACK)
		return Input::BackKey(event.type == SDL_KEYDOWN);
	struct Meaning {
		SDL_Keycode key;
		Input::Key meaning;
		bool needsControl = false;
	};
	static const Meaning meanings[] = {{SDLK_BACKSPACE, Input::Key::Erase}, {SDLK_DELETE, Input::Key::Delete},
		{SDLK_LEFT, Input::Key::Left}, {SDLK_RIGHT, Input::Key::Right}, {SDLK_HOME, Input::Key::Home},
		{SDLK_END, Input::Key::End}, {SDLK_RETURN, Input::Key::Submit}, {SDLK_KP_ENTER, Input::Key::Submit},
		{SDLK_a, Input::Key::SelectAll, true}, {SDLK_c, Input::Key::Copy, true}, {SDLK_x, Input::Key::Cut, true},
		{SDLK_v, Input::Key::Paste, true}};
	const bool isControlHeld = event.keysym.mod & KMOD_CTRL, isShiftHeld = event.keysym.mod & KMOD_SHIFT;
	for (const Meaning &known : meanings)
		if (event.type == SDL_KEYDOWN && known.key == key && known.needsControl == isControlHeld) {
			Input::Press(known.meaning, isShiftHeld);
			if (key != event.keysym.sym)
				DropItsLetter();
		}
}

// Turns text input on while a text field has the keyboard, and off otherwise. Input methods open beside the field.
void FollowTextField(const Window &window)
{
	static std::optional<Rect> place;
	if (Input::textPlace == place)
		return;
	place = Input::textPlace;
	if (!place)
		return SDL_StopTextInput();
	const Vec2 corner = window.FromView({place->left, place->top});
	const Vec2 size = window.FromView({place->right, place->bottom}) - corner;
	const SDL_Rect area{int(corner.x), int(corner.y), int(size.x), int(size.y)};
	if (!SDL_IsTextInputActive())
		SDL_StartTextInput(); // only once, as it drops an accent that waits for its letter
	SDL_SetTextInputRect(&area);
}

// Sets what signals do. Closing the terminal ends the game as Ctrl-C does, unless it was started with `nohup`. SIGPIPE
// is ignored, as the program that reads the log may end first.
void HearSignals()
{
	std::signal(SIGPIPE, SIG_IGN);
	if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
		std::signal(SIGHUP, SIG_IGN);
}

Clock::time_point lastEvent = Clock::now();

// Whether this frame is shown. When the player has not touched anything for a while, only every second one is. The game
// itself runs on as before, and nothing moves more slowly; the first movement of the mouse brings all frames back.
bool IsShown()
{
	constexpr std::chrono::seconds untilRest{20};
	static bool isSecond = false;
	isSecond = !isSecond;
	return isSecond || Clock::now() - lastEvent < untilRest;
}

void HandleEvents(const Window &window)
{
	SDL_Event event;
	while (SDL_PollEvent(&event)) {
		lastEvent = Clock::now();
		switch (event.type) {
		case SDL_QUIT:
			Quit();
			break;
		case SDL_WINDOWEVENT:
			HandleWindowEvent(event.window);
			break;
		case SDL_MOUSEMOTION:
		case SDL_MOUSEBUTTONDOWN:
		case SDL_MOUSEBUTTONUP:
			// SDL reports the fingers on a touchscreen a second time, as a mouse.
			if (event.motion.which != SDL_TOUCH_MOUSEID)
				HandleMouse(event, window);
			break;
		case SDL_MOUSEWHEEL:
			HandleMouse(event, window);
			break;
		case SDL_FINGERDOWN:
		case SDL_FINGERMOTION:
		case SDL_FINGERUP:
			HandleFinger(event.tfinger, window);
			break;
		case SDL_KEYDOWN:
		case SDL_KEYUP:
			HandleKey(event.key);
			break;
		case SDL_TEXTINPUT:
			Input::Type(event.text.text);
			break;
		case SDL_TEXTEDITING:
			Input::Compose(event.edit.text);
			break;
		case SDL_TEXTEDITING_EXT: // a long composition
			Input::Compose(event.editExt.text);
			SDL_free(event.editExt.text);
			break;
		}
	}
}

// Whether the player comes back to the window or closes it. The event itself stays in the queue for the next frame,
// which first handles the answers that have come meanwhile.
bool IsWantedAgain()
{
	bool isWanted = false;
	SDL_PumpEvents();
	SDL_FilterEvents(
		[](void *isWanted, SDL_Event *event) {
			const bool isBack = event->type == SDL_WINDOWEVENT && event->window.event == SDL_WINDOWEVENT_RESTORED;
			*static_cast<bool *>(isWanted) |= isBack || event->type == SDL_QUIT;
			return 1;
		},
		&isWanted);
	return isWanted;
}

// A moment by two clocks. `frames` stands still while the machine sleeps, and `uptime` goes on, so their difference
// grows with each sleep. The system's date is no use here, as it can be set.
struct Moment {
	Clock::time_point frames = Clock::now();
	double uptime = DateTime::Uptime();

	bool HasSleptSince(const Moment &last) const
	{
		constexpr double shortestSleep = 3;
		const double awake = std::chrono::duration<double>(frames - last.frames).count();
		return uptime - last.uptime > awake + shortestSleep;
	}
};

// Plays frames in real time. Time in the background does not count. After a sleep of the machine, the game is told that
// it was in the background.
void PlayInRealTime(int frames)
{
	Moment last;
	for (int frame = 0; !World::HasQuit() && (frames == 0 || frame < frames);) {
		if (isInBackground && !IsWantedAgain()) {
			std::this_thread::sleep_for(FrameTime);
			last = {};
			continue;
		}
		const Moment now;
		if (now.HasSleptSince(last)) {
			World::SetPaused(true);
			World::SetPaused(false);
		}
		World::Frame(std::chrono::duration<float>(now.frames - last.frames).count());
		last = now;
		frame++;
		std::this_thread::sleep_until(now.frames + FrameTime);
	}
}

void PlayFast(int frames)
{
	for (int frame = 0; !World::HasQuit() && (frames == 0 || frame < frames); frame++) {
		World::Frame(FrameTime.count());
		WaitForAnswers();
	}
}
}

void SetFrameRate(int framesPerSecond)
{
	FrameTime = std::chrono::duration<double>(1.0 / framesPerSecond);
}

ProgramOptions::Reading ProgramOptions::Read(int argc, char **argv)
{
	auto wrong = [](const std::string &what) {
		std::fprintf(stderr, "fenro: %s; see fenro --help\n", what.c_str());
		return Reading::Wrong;
	};
	for (int i = 1; i < argc; i++) {
		const std::string option = argv[i];
		if (option == "--help") {
			std::fputs(Help, stdout);
			return Reading::Done;
		} else if (option == "--version") {
			std::puts("fenro " FENRO_VERSION);
			return Reading::Done;
		} else if (option == "--headless") {
			isHeadless = true;
		} else if (option == "--fast") {
			isFast = true;
		} else if (option == "--lobby") {
			isLobby = true;
		} else if (option == "--frames" || option == "--screenshot" || option == "--data" || option == "--scene") {
			if (++i == argc)
				return wrong(option + " needs a value");
			if (option == "--screenshot") {
				screenshot = argv[i];
			} else if (option == "--data") {
				data = argv[i];
			} else if (option == "--scene") {
				scene = argv[i];
			} else {
				const char *end = argv[i] + std::strlen(argv[i]);
				auto [stop, error] = std::from_chars(argv[i], end, frames);
				if (error != std::errc() || stop != end || frames < 1)
					return wrong("--frames needs a number above 0");
			}
		} else {
			return wrong("there is no option " + option);
		}
	}
	return Reading::Play;
}

namespace {
// The files, the key ring and the sound card that the game uses. Without a window there is no sound.
struct MachineServices {
	explicit MachineServices(const ProgramOptions &options)
	{
		SetShippedFolder(options.data);
		if (const std::string folder = SavedFolder(); !folder.empty()) {
			KeepLog(folder + "/game.log");
			LogInfo("fenro " FENRO_VERSION);
			Preferences::Open(folder + "/preferences.json");
			Notebook::Open(folder);
		}
		ProtectedStore::Open(DesktopKeyRing());
		if (!options.isHeadless)
			Audio::Open(OpenSoundCard());
	}
	~MachineServices()
	{
		Audio::Close();
		ProtectedStore::Close();
		Notebook::Close();
		Preferences::Close();
	}
};

// Removes the callbacks that use the window before it is closed, however RunProgram ends.
struct WindowSteps {
	~WindowSteps()
	{
		World::SetInput({});
		World::SetDrawing({});
		ThisDevice().SetPicture({});
	}
};
}

int RunProgram(const ProgramOptions &options, const std::function<bool()> &start)
{
	// Unpacking a large picture takes temporary memory of the same size. It is given back to the system at once; by
	// default the library would keep about 40 MB of it.
	mallopt(M_MMAP_THRESHOLD, 1 << 18);
	std::unique_ptr<Window> window = Window::Open({.isHeadless = options.isHeadless});
	if (!window)
		return 1;
	HearSignals();
	MachineServices services(options);
	WindowSteps steps;
	constexpr const char *maximizedKey = "isWindowMaximized";
	// On a desktop that is no larger than the window, only maximising makes room for the title bar.
	if (Preferences::GetInt(maximizedKey) || window->IsMaximized())
		window->Maximize();
	World::SetInput([&] {
		HandleEvents(*window);
		FollowTextField(*window);
		ThisDevice().SetScreenSize(window->Size());
		Input::HandOn();
	});
	auto paint = [&] {
		const std::vector<Camera *> &cameras = Camera::All();
		Camera::PaintAll(window->Begin(cameras.empty() ? Color{0, 0, 0, 1} : cameras.front()->background));
		window->Show();
	};
	World::SetDrawing([&] {
		if (!options.isHeadless && !options.isFast && !IsShown())
			return;
		Camera::CollectAll();
		if (!options.isHeadless)
			paint();
	});
	// Without a window nobody looks at the frames, so one is only painted when its picture is asked for.
	ThisDevice().SetPicture([&](const std::string &path) {
		if (options.isHeadless)
			paint();
		return window->SavePicture(path);
	});
	if (!start()) {
		World::End();
		return 1;
	}
	if (options.isFast)
		PlayFast(options.frames);
	else
		PlayInRealTime(options.frames);
	if (!options.isHeadless)
		Preferences::SetInt(maximizedKey, window->IsMaximized());

	const bool isSaved = options.screenshot.empty() || ThisDevice().SavePicture(options.screenshot);
	World::End();
	return isSaved ? 0 : 1;
}
