#pragma once

#include "engine/draw/Canvas.h"
#include "engine/draw/Pixels.h"

#include <cstdint>
#include <vector>

// Paints into a picture in memory, for runs without a display and for computers without a graphics card. Pictures are
// smoothed when they are scaled or turned, as a graphics card does it.
//
// Most of a quiet board is the same from frame to frame. So a frame is only noted at first; then it is compared with
// the one before, tile by tile of the screen, and painted where something differs.
class SoftwareCanvas : public Canvas {
public:
	void Begin(int width, int height, Color background) override;
	// The pictures must stay alive until the frame is finished.
	void Paint(const Quad *quads, int count, const Rect &clip) override;
	void Finish();
	Pixels Read() override;

	const Pixels &Target() const { return mTarget; }
	// All that has changed since it was taken last.
	bool HasChanged() const { return !mChanged.Empty(); }
	PixelArea TakeChanged();

private:
	struct Piece {
		Quad quad;
		PixelArea clip;
		PixelArea area; // what it may touch
	};

	std::vector<std::uint64_t> SignTiles() const;
	std::vector<PixelArea> ChangedAreas(const std::vector<std::uint64_t> &tiles) const;
	void PaintArea(const PixelArea &area);

	Pixels mTarget;
	std::uint32_t mBackground = 0;
	std::vector<Piece> mPieces;
	std::vector<std::uint64_t> mTiles; // what has been painted into each, row by row; none when all is to be painted
	PixelArea mChanged;
	bool mIsFinished = true;
};
