#include "engine/draw/TextureImage.h"

#include "engine/draw/Texture.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <iterator>
#include <utility>
#include <vector>

namespace {
// Pictures whose pixels may be freed. Some pictures live until the very end of the program, so this list does, too.
std::vector<TextureImage *> &Passing()
{
	static auto &images = *new std::vector<TextureImage *>();
	return images;
}
}

TextureImage::TextureImage(std::string name, int width, int height, Source source)
	: name(std::move(name)), width(width), height(height), mSource(std::move(source))
{
}

TextureImage::~TextureImage()
{
	std::erase(Passing(), this);
}

void TextureImage::LetGoUnseen()
{
	mSourceAgain = mSource;
	Passing().push_back(this);
}

void TextureImage::ForgetUnseen()
{
	for (TextureImage *image : Passing()) {
		if (std::exchange(image->wasSeen, false) || image->mSource || !image->mSourceAgain)
			continue;
		image->mPixels = {};
		image->mHalf.reset();
		image->mSource = image->mSourceAgain;
	}
}

std::uint64_t TextureImage::NewVersion()
{
	static std::atomic<std::uint64_t> last = 0;
	return ++last;
}

const Pixels &TextureImage::Get()
{
	if (mSource)
		mPixels = std::exchange(mSource, nullptr)();
	if (mPixels.width != width || mPixels.height != height)
		mPixels = {width, height, std::vector<std::uint32_t>(std::size_t(width) * height)};
	return mPixels;
}

const Rect &TextureImage::Filled()
{
	if (mFilled)
		return *mFilled;
	const Pixels &pixels = Get();
	int left = width, right = 0, top = height, bottom = 0;
	for (int y = 0; y < height; y++) {
		const auto row = pixels.data.begin() + std::ptrdiff_t(y) * width, end = row + width;
		const auto isSeen = [](std::uint32_t pixel) { return pixel != 0; };
		const auto first = std::find_if(row, end, isSeen);
		if (first == end)
			continue;
		const auto last = std::find_if(std::reverse_iterator(end), std::reverse_iterator(first), isSeen).base();
		left = std::min(left, int(first - row));
		right = std::max(right, int(last - row));
		top = std::min(top, y);
		bottom = y + 1;
	}
	const Rect filled{float(left) / width, 1 - float(bottom) / height, float(right) / width, 1 - float(top) / height};
	return mFilled.emplace(left < right ? filled : Rect());
}

void TextureImage::UnpackAside()
{
	if (!mSource || !canUnpackAside)
		return;
	mSourceAgain = nullptr; // to unpack it once more would take too long
	const auto coming = std::make_shared<std::future<Pixels>>(std::async(std::launch::async, std::move(mSource)));
	mSource = [coming] { return coming->get(); };
}

Pixels &TextureImage::Change(int firstRow, int rowCount)
{
	Get();
	mSourceAgain = nullptr;
	mVersion = NewVersion();
	mFilled.reset();
	const bool isUnchanged = firstChanged == endOfChanged;
	firstChanged = isUnchanged ? firstRow : std::min(firstChanged, firstRow);
	endOfChanged = isUnchanged ? firstRow + rowCount : std::max(endOfChanged, firstRow + rowCount);
	return mPixels;
}

TextureImage &TextureImage::Derived(std::unique_ptr<TextureImage> &kept, Pixels (Pixels::*make)() const)
{
	if (!kept || kept->mMadeFrom != mVersion) {
		Pixels pixels = (Get().*make)();
		// The copy is changed in place, as a frame that is still to be painted may point to it.
		if (!kept)
			kept = std::make_unique<TextureImage>(name, pixels.width, pixels.height, nullptr);
		kept->mPixels = std::move(pixels);
		kept->Change(0, kept->height);
		kept->mMadeFrom = mVersion;
	}
	return *kept;
}

TextureImage &TextureImage::Half()
{
	return Derived(mHalf, &Pixels::Half);
}

TextureImage &TextureImage::Grey()
{
	return Derived(mGrey, &Pixels::Grey);
}

TextureImage &TextureImage::Silhouette()
{
	return Derived(mSilhouette, &Pixels::Silhouette);
}

void UnpackAside(const Texture &texture)
{
	if (texture)
		texture.Image()->UnpackAside();
}
