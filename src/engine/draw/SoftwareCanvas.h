#pragma once

#include "engine/draw/Canvas.h"
#include "engine/draw/PaintCrew.h"
#include "engine/draw/Pixels.h"

#include <cstdint>
#include <functional>
#include <unordered_map>
#include <vector>

// Paints into a picture in memory, for runs without a display and for computers without a graphics card.
//
// Most of a quiet board is the same from frame to frame. So a frame is only noted at first; then it is compared with
// the one before, and painted only where something differs. The lowest things, which lie still while the view does, are
// kept as a picture of their own: whatever stirs is laid over a copy of it. When the view moves by whole pixels, the
// frame before moves with it, and only what does not is painted. What lies behind something large and solid, such as a
// window, stirs for nobody.
class SoftwareCanvas : public Canvas {
public:
	void Begin(int width, int height, Color background) override;
	// The pictures must stay alive until the frame is finished.
	void Paint(const Quad *quads, int count, const Rect &clip) override;
	void Finish();
	Pixels Read() override;

	const Pixels &Target() const { return mTarget; }
	// All that has changed since it was taken last.
	std::vector<PixelArea> TakeChanged();

	// For somebody who watches. What breathes or fades so slowly that nobody sees a single step is then painted in
	// every fourth frame only, all of it together.
	bool isPatient = false;
	// From this many pixels on, several threads paint.
	int largeArea = 1 << 20;

private:
	struct Piece {
		Quad quad; // its picture may be gone after the frame
		std::uint64_t picture;
		PixelArea clip;
		PixelArea area;     // what it may touch
		std::uint64_t sign; // differs when it looks different
		PixelArea seen;     // the area without what is surely covered
		bool hasStirred = false;
	};
	struct Ground {
		int pieceCount = 0;
		Pixels picture;
		// Row by row; the others follow when something stirs above them. Bytes, so that threads can write side by side.
		std::vector<char> isTilePainted;
		int stillCount = 0; // pieces that have lain still since the last look, some frames ago
		int frames = 0;
	};

	std::vector<PixelArea> Scroll();
	Vec2 WayOfView() const;
	std::vector<PixelArea> Compare();
	void Cover();
	bool IsCover(const Piece &piece);
	float ShortestWay() const;
	bool CanWait(const Piece &now, const Piece &before) const;
	void Wait(Piece &now, const Piece &before) const;
	void SetGround();
	void PaintGround(const PixelArea &area);
	void PaintAreas(const std::vector<PixelArea> &areas);
	void ShareRows(int size, const std::function<void(const PixelArea &rows)> &work);
	void PaintArea(const PixelArea &area);

	PaintCrew mCrew;
	Pixels mTarget;
	std::uint32_t mBackground = 0;
	std::vector<Piece> mPieces;
	std::vector<Piece> mPainted; // those of the frame before
	Ground mGround;
	std::vector<PixelArea> mChanged;
	std::unordered_map<std::uint64_t, bool> mSolid; // of large pictures, by their versions and parts
	int mFrame = 0;
	bool mIsBlank = true; // nothing has been painted yet
	bool mIsFinished = true;
};
