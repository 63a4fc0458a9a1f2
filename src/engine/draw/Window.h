#pragma once

#include "engine/Math.h"
#include "engine/draw/Pixels.h"

#include <memory>
#include <string>

class Canvas;

// What the player looks at: a window of the desktop or, when headless, a picture in memory. The view fills the window,
// whatever its shape, and the screens of the game adapt to it.
class Window {
public:
	static constexpr Vec2 DesignSize{1136, 640};

	struct Options {
		std::string title = "Fenro";
		int width = int(DesignSize.x);
		int height = int(DesignSize.y);
		bool isHeadless = false;
	};
	// Opens a window. Returns null, and logs what to do, when there is no display.
	static std::unique_ptr<Window> Open(const Options &options);
	~Window();

	// Returns the size of the view in pixels. It changes when the player resizes the window.
	Vec2 Size() const;
	// Whether the window is as large as the desktop lets it be.
	bool IsMaximized() const;
	void Maximize();
	// Converts the window's own coordinates, which the mouse gives from the top left, to pixels of the view from the
	// bottom left. FromView converts them back.
	Vec2 ToView(Vec2 point) const;
	Vec2 FromView(Vec2 pixel) const;

	// Begin and end a frame. Show shows what has been painted on the canvas since Begin.
	Canvas &Begin(Color background = {0, 0, 0, 1});
	void Show();

	// Return or save the frame that was shown last.
	Pixels Picture() const;
	bool SavePicture(const std::string &path) const;

private:
	struct Screen;
	explicit Window(std::unique_ptr<Screen> screen);
	std::unique_ptr<Screen> mScreen;
};
