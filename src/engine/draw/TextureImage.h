#pragma once

#include "engine/Math.h"
#include "engine/draw/Pixels.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

class Texture;

// What a graphics card keeps of a picture. Each canvas derives its own.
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

	// Unpacked on first use. A picture that cannot be unpacked is logged once and shows nothing.
	const Pixels &Get();
	// The part from 0 to 1, bottom left first, outside which there is nothing to be seen.
	const Rect &Filled();
	// Begins to unpack it on another thread, so that no frame has to wait later. Get waits for the rest. The source may
	// use nothing that others change.
	void UnpackAside();
	// Set once there is a window. Without one, most pictures are never painted, and nobody waits for them.
	static inline bool canUnpackAside = false;

	// Lets ForgetUnseen free the pixels while the picture is not shown; they are unpacked anew when it is. The source
	// must allow further calls. Pictures from UnpackAside keep theirs, as frames would have to wait for them.
	void LetGoUnseen();
	bool wasSeen = false; // in a frame since the last call of ForgetUnseen
	static void ForgetUnseen();

	// Made on first use, and anew after a change. Each stays as long as the picture, but ForgetUnseen frees the half
	// one.
	TextureImage &Half();
	TextureImage &Grey();
	TextureImage &Silhouette();

	// A number that differs for each picture of a run, and after each change.
	std::uint64_t Version() const { return mVersion; }

	// For pictures that are still being filled, such as pages of letters: the pixels, of which these rows will change.
	Pixels &Change(int firstRow, int rowCount);

	// For the canvas on the graphics card: what it keeps, and which rows have changed since it took them.
	std::unique_ptr<UploadedTexture> uploaded;
	int firstChanged = 0;
	int endOfChanged = 0;

private:
	TextureImage &Derived(std::unique_ptr<TextureImage> &kept, Pixels (Pixels::*make)() const);

	static std::uint64_t NewVersion();

	Source mSource;
	Source mSourceAgain; // none when the pixels stay
	std::uint64_t mVersion = NewVersion();
	std::uint64_t mMadeFrom = 0; // the version of the picture that this is a changed copy of
	Pixels mPixels;
	std::optional<Rect> mFilled;
	std::unique_ptr<TextureImage> mHalf;
	std::unique_ptr<TextureImage> mGrey;
	std::unique_ptr<TextureImage> mSilhouette;
};

// For a large picture from a file that will soon be seen.
void UnpackAside(const Texture &texture);
