#pragma once

#include "engine/Math.h"
#include "engine/draw/Pixels.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

class Texture;

// A copy of a picture on the graphics card. Each canvas derives its own type.
struct UploadedTexture {
	virtual ~UploadedTexture() = default;
};

// The picture behind a texture handle, with the changed copies that were made of it. Only the drawing code sees it.
class TextureImage {
public:
	using Source = std::function<Pixels()>;
	TextureImage(std::string name, int width, int height, Source source);
	~TextureImage();

	const std::string name;
	const int width;
	const int height;

	// Returns the pixels, which are unpacked on first use. A picture that cannot be unpacked is logged once and shows
	// nothing.
	const Pixels &Get();
	// Returns the part of the picture, from 0 to 1, outside which there is nothing to be seen.
	const Rect &Filled();
	// Begins to unpack the picture on another thread, so that no frame has to wait later. Get waits for the rest. The
	// source must not use anything that other threads change.
	void UnpackAside();
	// Whether UnpackAside does anything. Set once there is a window: without one, most pictures are never painted.
	static inline bool canUnpackAside = false;

	// Lets ForgetUnseen free the pixels while the picture is not shown; they are unpacked again when it is. The source
	// must allow further calls. Pictures from UnpackAside keep theirs, as frames would have to wait for them.
	void LetGoUnseen();
	bool wasSeen = false; // whether a frame has shown it since the last call of ForgetUnseen
	static void ForgetUnseen();

	// Return changed copies, which are made on first use, and again after a change. Each stays as long as the picture,
	// but ForgetUnseen frees the half one.
	TextureImage &Half();
	TextureImage &Grey();
	TextureImage &Silhouette();

	// Returns a number that differs for each picture of a run, and after each change.
	std::uint64_t Version() const { return mVersion; }

	// Returns the pixels for writing, of which only these rows may change. For pictures that are still being filled,
	// such as pages of letters.
	Pixels &Change(int firstRow, int rowCount);

	// Used by the canvas on the graphics card: its copy, and the rows that have changed since the copy was updated.
	std::unique_ptr<UploadedTexture> uploaded;
	int firstChanged = 0;
	int endOfChanged = 0;

private:
	TextureImage &Derived(std::unique_ptr<TextureImage> &kept, Pixels (Pixels::*make)() const);

	static std::uint64_t NewVersion();

	Source mSource;
	Source mSourceAgain; // decodes the picture again after its pixels were freed; null when they are never freed
	std::uint64_t mVersion = NewVersion();
	std::uint64_t mMadeFrom = 0; // the version of the picture that this is a changed copy of
	Pixels mPixels;
	std::optional<Rect> mFilled;
	std::unique_ptr<TextureImage> mHalf;
	std::unique_ptr<TextureImage> mGrey;
	std::unique_ptr<TextureImage> mSilhouette;
};

// Begins to unpack a large picture from a file that will soon be seen.
void UnpackAside(const Texture &texture);
