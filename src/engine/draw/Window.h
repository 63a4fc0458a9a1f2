#pragma once

#include "engine/Math.h"
#include "engine/draw/Pixels.h"

#include <memory>
#include <string>

class Canvas;

// What the player looks at: a window of the desktop, or, when headless, a picture in memory. The view fills it
// whatever its shape; what is drawn for the design's proportions fits itself in.
class Window {
public:
	static constexpr Vec2 DesignSize{1136, 640};

	struct Options {
		std::string title = "Fenro";
		int width = int(DesignSize.x);
		int height = int(DesignSize.y);
		bool isHeadless = false;
	};
	// Null, and one line in the log that says what to do, when there is no display.
	static std::unique_ptr<Window> Open(const Options &options);
	~Window();

	// The view in pixels. It changes when the player resizes the window.
	Vec2 Size() const;
	// As large as the desktop lets it be.
	bool IsMaximized() const;
	void Maximize();
	// From the window's own coordinates, as the mouse gives them from the top left, to pixels of the view from the
	// bottom left.
	Vec2 ToView(Vec2 point) const;
	Vec2 FromView(Vec2 pixel) const;

	// One frame: what is painted on the canvas between the two is shown at the end.
	Canvas &Begin(Color background = {0, 0, 0, 1});
	void Show();

	// The frame that was shown last.
	Pixels Picture() const;
	bool SavePicture(const std::string &path) const;

private:
	struct Screen;
	explicit Window(std::unique_ptr<Screen> screen);
	std::unique_ptr<Screen> mScreen;
};
