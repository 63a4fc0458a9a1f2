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
// Most of a quiet board is the same from frame to frame. So a frame is first only recorded; then it is compared with
// the one before, and painted only where something differs. The lowest things, which lie still while the view does, are
// kept as a picture of their own: whatever moves is laid over a copy of it. When the view moves by whole pixels, the
// last frame's picture is moved along, and only the rest is painted. What moves behind something large and opaque, such
// as a window, is not painted at all.
class SoftwareCanvas : public Canvas {
public:
	void Begin(int width, int height, Color background) override;
	// The pictures must stay alive until the frame is finished.
	void Paint(const Quad *quads, int count, const Rect &clip) override;
	void Finish();
	Pixels Read() override;

	const Pixels &Target() const { return mTarget; }
	// Returns the areas that have changed since the last call.
	std::vector<PixelArea> TakeChanged();

	// Whether things that have hardly moved or faded since they were last painted wait for every fourth frame, which
	// paints all of them together. This is for frames that a player watches.
	bool isPatient = false;
	// From this many pixels on, several threads paint.
	int largeArea = 1 << 20;

private:
	struct Piece {
		Quad quad; // its picture may be gone after the frame
		std::uint64_t picture;
		PixelArea clip;
		PixelArea area;     // the pixels that it may change
		std::uint64_t sign; // a hash of all that decides how it looks
		PixelArea seen;     // the area without what is surely covered
		bool hasStirred = false;
	};
	struct Ground {
		int pieceCount = 0;
		Pixels picture;
		// For each tile, row by row, whether it has been painted. That is done when something first moves above it. Not
		// vector<bool>, as several threads write.
		std::vector<char> isTilePainted;
		int stillCount = 0; // how many of the lowest pieces have lain still since `frames` was 0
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
	std::vector<Piece> mPainted; // the pieces of the frame before
	Ground mGround;
	std::vector<PixelArea> mChanged;
	std::unordered_map<std::uint64_t, bool> mSolid; // whether large pictures are opaque, by their versions and parts
	int mFrame = 0;
	bool mIsBlank = true; // nothing has been painted yet
	bool mIsFinished = true;
};
