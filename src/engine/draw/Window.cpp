#include "engine/draw/Window.h"

#include "engine/Log.h"
#include "engine/draw/GpuCanvas.h"
#include "engine/draw/SoftwareCanvas.h"
#include "engine/draw/TextureImage.h"

#include <SDL2/SDL.h>
#include <dlfcn.h>
#include <langinfo.h>
#include <unistd.h>

#include <algorithm>
#include <clocale>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace {

// Returns the window's icon: a flower, the first thing that grows on the home map.
Pixels Icon()
{
	constexpr int size = 64;
	std::vector<std::uint8_t> rgba;
	for (int y = 0; y < size; y++) {
		for (int x = 0; x < size; x++) {
			const float right = x + 0.5f - size / 2, down = y + 0.5f - size / 2;
			const float distance = std::hypot(right, down);
			const float petals = 21 + 8 * std::cos(5 * std::atan2(right, -down));
			const auto alpha = std::uint8_t(std::clamp(petals - distance, 0.f, 1.f) * 255);
			if (distance < 9)
				rgba.insert(rgba.end(), {255, 205, 64, 255});
			else
				rgba.insert(rgba.end(), {240, std::uint8_t(80 + 3 * distance), 130, alpha});
		}
	}
	return Pixels::FromRgba(size, size, rgba.data());
}

// Whether the machine seems to have a graphics card. If not, SDL is not asked for one, as it would load a driver of 60
// MB only to find none. It is always asked when the player has set its own variable SDL_RENDER_DRIVER, for example to
// "opengl".
bool MayHaveCard()
{
	if (SDL_getenv("SDL_RENDER_DRIVER"))
		return true;
	std::error_code error;
	for (const auto &node : std::filesystem::directory_iterator("/dev/dri", error))
		if (node.path().filename().string().starts_with("renderD") && access(node.path().c_str(), R_OK | W_OK) == 0)
			return true;
	const char *const others[] = {
		"/dev/nvidiactl", "/dev/mali0", "/dev/dxg"}; // devices of cards that bring their own drivers
	return std::ranges::any_of(others, [](const char *node) { return access(node, R_OK | W_OK) == 0; });
}

// While this lives, a request that the X server refuses does not end the program. SDL makes one when it looks for
// OpenGL, and a server without a driver for it refuses that.
class RefusalsPass {
public:
	RefusalsPass()
	{
		// SDL has loaded the library if it uses it.
		if (void *library = dlopen("libX11.so.6", RTLD_NOW | RTLD_NOLOAD))
			mSet = reinterpret_cast<Set>(dlsym(library, "XSetErrorHandler"));
		if (mSet)
			mBefore = mSet([](void *, void *) { return 0; });
	}
	~RefusalsPass()
	{
		if (mSet)
			mSet(mBefore);
	}
	RefusalsPass(const RefusalsPass &) = delete;

private:
	using Handler = int (*)(void *display, void *error);
	using Set = Handler (*)(Handler);
	Set mSet = nullptr;
	Handler mBefore = nullptr;
};

}

// The window and its canvas. When headless there is only the software canvas, of a fixed size.
struct Window::Screen {
	int width = 0, height = 0;
	bool hasVideo = false;
	std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> window{nullptr, SDL_DestroyWindow};
	std::shared_ptr<SDL_Renderer> renderer; // null when SoftwareCanvas paints
	std::unique_ptr<GpuCanvas> card;
	bool mayLeaveCard = true;
	SoftwareCanvas software;
	int frames = 0;
	bool isShown = false; // the desktop still has the whole last frame: the window has had no event since

	~Screen();
	bool Open(const Options &options);
	bool OpenWindow(const Options &options);
	bool OpenCard(bool mayPretend);
	void LeaveCard();
	Canvas &GetCanvas() { return card ? static_cast<Canvas &>(*card) : software; }
	Vec2 Size() const;
	Vec2 PixelsPerPoint() const;
	void ShowCard();
	void ShowSoftware();
	static int Watch(void *screen, SDL_Event *event);
};

int Window::Screen::Watch(void *screen, SDL_Event *event)
{
	if (event->type == SDL_WINDOWEVENT)
		static_cast<Screen *>(screen)->isShown = false;
	return 0;
}

Window::Screen::~Screen()
{
	SDL_DelEventWatch(Watch, this);
	card.reset();
	renderer.reset();
	window.reset();
	if (hasVideo)
		SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

namespace {
bool IsLocaleForAllLetters()
{
	const std::string own = std::setlocale(LC_ALL, nullptr);
	const bool knowsAll = std::setlocale(LC_ALL, "") && std::string_view(nl_langinfo(CODESET)) == "UTF-8";
	std::setlocale(LC_ALL, own.c_str());
	return knowsAll;
}

// Starts SDL's video part. SDL reads the keyboard by the locale of the environment, and with one that lacks UTF-8 it
// loses letters that several keys make. So SDL gets another locale for this moment; programs that the game opens later
// have the player's own.
bool BeginVideo()
{
	constexpr char variable[] = "LC_ALL";
	if (IsLocaleForAllLetters())
		return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
	const char *set = std::getenv(variable);
	const std::optional<std::string> own = set ? std::optional<std::string>(set) : std::nullopt;
	setenv(variable, "C.UTF-8", true);
	const bool hasBegun = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
	own ? setenv(variable, own->c_str(), true) : unsetenv(variable);
	return hasBegun;
}
}

bool Window::Screen::Open(const Options &options)
{
	SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str()); // shown in the desktop's list of programs with sound
	SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
	SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // the click that brings the window to the front counts, too
	SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // else a long text comes in pieces
	constexpr char driverVariable[] = "SDL_VIDEODRIVER";
	const char *askedFor = SDL_getenv(driverVariable);
	// Without this folder there is no Wayland, and its library would write an error of its own.
	if (!SDL_getenv("XDG_RUNTIME_DIR"))
		SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,KMSDRM");
	hasVideo = BeginVideo();
	if (!hasVideo && askedFor) {
		// Some people set it for all their sessions, and then start one of another kind.
		LogWarning(std::string("SDL_VIDEODRIVER is \"") + askedFor + "\", which does not work here (" + SDL_GetError() +
				   "). The game looks for another way to show its window.");
		unsetenv(driverVariable);
		askedFor = nullptr;
		hasVideo = BeginVideo();
	}
	// Without a display SDL falls back to drivers that show nothing, which only helps those who ask for one by name.
	const std::string_view driver = hasVideo ? SDL_GetCurrentVideoDriver() : "";
	// SDL copies what SoftwareCanvas has painted straight to the window. Wayland does not allow that; there SDL uses a
	// texture.
	SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, driver == "wayland" ? "1" : "0");
	if (!askedFor && (driver.empty() || driver == "offscreen" || driver == "dummy"))
		SDL_SetError("there is no display");
	else if (hasVideo)
		return OpenWindow(options);
	return false;
}

bool Window::Screen::OpenWindow(const Options &options)
{
	SDL_Rect room{0, 0, options.width, options.height}; // the window must fit on a small desktop
	SDL_GetDisplayUsableBounds(0, &room);
	window.reset(SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
		std::min(options.width, room.w), std::min(options.height, room.h),
		SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI));
	if (!window)
		return false;
	SDL_StopTextInput(); // until a text field needs it
	SDL_AddEventWatch(Watch, this);

	Pixels icon = Icon();
	if (SDL_Surface *surface = SDL_CreateRGBSurfaceWithFormatFrom(
			icon.data.data(), icon.width, icon.height, 32, icon.width * 4, SDL_PIXELFORMAT_ARGB8888)) {
		SDL_SetWindowIcon(window.get(), surface);
		SDL_FreeSurface(surface);
	}

	software.isPatient = true;
	// A few desktops cannot show a picture from memory; there a driver that paints by software is better than none.
	const bool canShow = (MayHaveCard() && OpenCard(false)) || SDL_GetWindowSurface(window.get()) || OpenCard(true);
	// Only now: for a graphics card SDL may have recreated the window, which loses the smallest size.
	SDL_SetWindowMinimumSize(window.get(), int(DesignSize.x / 2), int(DesignSize.y / 2));
	return canShow;
}

bool Window::Screen::OpenCard(bool mayPretend)
{
	const RefusalsPass pass;
	renderer.reset(SDL_CreateRenderer(window.get(), -1, SDL_RENDERER_ACCELERATED), [](SDL_Renderer *made) {
		if (made)
			SDL_DestroyRenderer(made);
	});
	if (renderer && (mayPretend || GpuCanvas::CanUse(renderer.get())))
		card = std::make_unique<GpuCanvas>(renderer);
	else
		renderer.reset(); // a window has either a renderer or a picture from memory
	return card != nullptr;
}

// Lets SoftwareCanvas paint from the next frame on. Where the desktop cannot show its picture, the card goes on with
// the pictures that it can hold.
void Window::Screen::LeaveCard()
{
	mayLeaveCard = false;
	card.reset();
	renderer.reset();
	if (SDL_GetWindowSurface(window.get()))
		LogWarning("The game goes on without the graphics card.");
	else
		OpenCard(true);
}

// On a high-DPI screen the graphics card fills all pixels; what SoftwareCanvas has painted is enlarged by the desktop.
Vec2 Window::Screen::Size() const
{
	int fullWidth = width, fullHeight = height;
	if (window)
		(card ? SDL_GetWindowSizeInPixels : SDL_GetWindowSize)(window.get(), &fullWidth, &fullHeight);
	return {std::max(1, fullWidth), std::max(1, fullHeight)};
}

std::unique_ptr<Window> Window::Open(const Options &options)
{
	auto screen = std::make_unique<Screen>();
	screen->width = options.width;
	screen->height = options.height;
	TextureImage::canUnpackAside = !options.isHeadless;
	if (!options.isHeadless && !screen->Open(options)) {
		LogError(std::string("No window can be opened (") + SDL_GetError() +
				 "). Start the game from a desktop session, or with --headless to run without a window.");
		return nullptr;
	}
	return std::unique_ptr<Window>(new Window(std::move(screen)));
}

Window::Window(std::unique_ptr<Screen> screen) : mScreen(std::move(screen)) {}

Window::~Window() = default;

Vec2 Window::Size() const
{
	return mScreen->Size();
}

// Under X11, SDL forgets a maximised window when it is minimised, so the size counts, too.
bool Window::IsMaximized() const
{
	SDL_Window *window = mScreen->window.get();
	SDL_Rect room{};
	if (!window || SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &room) != 0)
		return false;
	int width, height, top, left, bottom, right;
	SDL_GetWindowSize(window, &width, &height);
	SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
	return SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED ||
		   (left + width + right >= room.w && top + height + bottom >= room.h);
}

void Window::Maximize()
{
	if (mScreen->window)
		SDL_MaximizeWindow(mScreen->window.get());
}

// Returns how many pixels lie in a unit of the desktop. On a high-DPI screen this is more than 1.
Vec2 Window::Screen::PixelsPerPoint() const
{
	if (!window)
		return {1, 1};
	int width, height;
	SDL_GetWindowSize(window.get(), &width, &height);
	return Size() / Vec2(std::max(1, width), std::max(1, height));
}

Vec2 Window::ToView(Vec2 point) const
{
	point *= mScreen->PixelsPerPoint();
	return {point.x, Size().y - point.y};
}

Vec2 Window::FromView(Vec2 pixel) const
{
	return Vec2(pixel.x, Size().y - pixel.y) / mScreen->PixelsPerPoint();
}

Canvas &Window::Begin(Color background)
{
	mScreen->GetCanvas().Begin(int(Size().x), int(Size().y), background);
	return mScreen->GetCanvas();
}

void Window::Show()
{
	if (mScreen->card)
		return mScreen->ShowCard();
	mScreen->software.Finish();
	if (mScreen->window)
		mScreen->ShowSoftware();
}

void Window::Screen::ShowCard()
{
	SDL_Texture *picture = card->Finish();
	if (!card->HoldsAll() && mayLeaveCard)
		return LeaveCard();
	SDL_SetRenderTarget(renderer.get(), nullptr);
	SDL_RenderCopy(renderer.get(), picture, nullptr, nullptr);
	SDL_RenderPresent(renderer.get());
}

// Sends only what has changed to the desktop.
void Window::Screen::ShowSoftware()
{
	constexpr int halfAMinute = 900; // frames
	if (++frames % halfAMinute == 0)
		TextureImage::ForgetUnseen();
	SDL_Surface *surface = SDL_GetWindowSurface(window.get());
	if (!surface)
		return;
	const Pixels &picture = software.Target();
	std::vector<PixelArea> changed = software.TakeChanged();
	if (!std::exchange(isShown, true))
		changed = {{0, 0, picture.width, picture.height}};
	std::vector<SDL_Rect> places;
	for (const PixelArea &area : changed) {
		const PixelArea seen = Common(area, {0, 0, surface->w, surface->h});
		if (seen.Empty())
			continue;
		const SDL_Rect place{seen.left, seen.top, seen.right - seen.left, seen.bottom - seen.top};
		SDL_ConvertPixels(place.w, place.h, SDL_PIXELFORMAT_RGB888,
			&picture.data[std::size_t(place.y) * picture.width + place.x], picture.width * 4, surface->format->format,
			static_cast<char *>(surface->pixels) + place.y * surface->pitch + place.x * surface->format->BytesPerPixel,
			surface->pitch);
		places.push_back(place);
	}
	if (!places.empty())
		SDL_UpdateWindowSurfaceRects(window.get(), places.data(), int(places.size()));
}

Pixels Window::Picture() const
{
	return mScreen->GetCanvas().Read();
}

bool Window::SavePicture(const std::string &path) const
{
	return Picture().SavePng(path);
}
