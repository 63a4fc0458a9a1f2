#include "engine/Program.h"

#include "engine/Audio.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/ProtectedStore.h"
#include "engine/World.h"
#include "engine/draw/Window.h"

#include <SDL.h>

#include <charconv>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <thread>

namespace {
using Clock = std::chrono::steady_clock;

constexpr int FramesPerSecond = 30;
constexpr std::chrono::duration<double> FrameTime{1.0 / FramesPerSecond};

constexpr const char *Help = "Fenro, a board game of combining.\n"
							 "\n"
							 "  --headless         play without a window\n"
							 "  --frames N         stop after N frames\n"
							 "  --fast             do not wait for real time\n"
							 "  --screenshot FILE  save the last frame as a PNG picture\n"
							 "  --data DIR         the folder with the game's data\n"
							 "  --help, --version\n";

bool isInBackground = false;

void HandleWindowEvent(const SDL_WindowEvent &event)
{
	switch (event.event) {
	case SDL_WINDOWEVENT_MINIMIZED:
		isInBackground = true;
		return World::SetPaused(true);
	case SDL_WINDOWEVENT_RESTORED:
		isInBackground = false;
		return World::SetPaused(false);
	case SDL_WINDOWEVENT_FOCUS_GAINED:
		return World::SetFocus(true);
	case SDL_WINDOWEVENT_FOCUS_LOST:
		return World::SetFocus(false);
	}
}

void HandleEvents()
{
	SDL_Event event;
	while (SDL_PollEvent(&event)) {
		if (event.type == SDL_QUIT)
			Quit();
		else if (event.type == SDL_WINDOWEVENT)
			HandleWindowEvent(event.window);
	}
}

// Frames in real time. What passes in the background does not count.
void PlayInRealTime(int frames)
{
	Clock::time_point last = Clock::now();
	for (int frame = 0; !World::HasQuit() && (frames == 0 || frame < frames);) {
		if (isInBackground) {
			HandleEvents();
			std::this_thread::sleep_for(FrameTime);
			last = Clock::now();
			continue;
		}
		const Clock::time_point now = Clock::now();
		World::Frame(std::chrono::duration<float>(now - last).count());
		last = now;
		frame++;
		std::this_thread::sleep_until(now + FrameTime);
	}
}

void PlayFast(int frames)
{
	for (int frame = 0; !World::HasQuit() && (frames == 0 || frame < frames); frame++)
		World::Frame(FrameTime.count());
}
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
		} else if (option == "--frames" || option == "--screenshot" || option == "--data") {
			if (++i == argc)
				return wrong(option + " needs a value");
			if (option == "--screenshot") {
				screenshot = argv[i];
			} else if (option == "--data") {
				data = argv[i];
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
// What the game keeps and plays on this machine. Without a window there is nobody to hear it.
struct MachineServices {
	explicit MachineServices(const ProgramOptions &options)
	{
		SetShippedFolder(options.data);
		if (const std::string folder = SavedFolder(); !folder.empty())
			Preferences::Open(folder + "/preferences.json");
		ProtectedStore::Open(DesktopKeyRing());
		if (!options.isHeadless)
			Audio::Open(OpenSoundCard());
	}
	~MachineServices()
	{
		Audio::Close();
		ProtectedStore::Close();
		Preferences::Close();
	}
};
}

int RunProgram(const ProgramOptions &options, const std::function<void()> &start)
{
	std::unique_ptr<Window> window = Window::Open({.isHeadless = options.isHeadless});
	if (!window)
		return 1;
	MachineServices services(options);
	World::SetInput([&] {
		HandleEvents();
		ThisDevice().SetScreenSize(window->Size());
	});
	auto paint = [&] {
		const std::vector<Camera *> &cameras = Camera::All();
		Camera::PaintAll(window->Begin(cameras.empty() ? Color{0, 0, 0, 1} : cameras.front()->background));
		window->Show();
	};
	World::SetDrawing([&] {
		Camera::CollectAll();
		if (!options.isHeadless)
			paint();
	});
	start();
	if (options.isFast)
		PlayFast(options.frames);
	else
		PlayInRealTime(options.frames);

	// Nobody looks at the frames before the last one when there is no window.
	if (options.isHeadless && !options.screenshot.empty())
		paint();
	const bool isSaved = options.screenshot.empty() || window->SavePicture(options.screenshot);
	World::End();
	return isSaved ? 0 : 1;
}
