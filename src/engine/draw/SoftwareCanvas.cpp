#include "engine/draw/SoftwareCanvas.h"

#include "engine/draw/QuadPainter.h"
#include "engine/draw/TextureImage.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <atomic>
#include <bit>
#include <cmath>
#include <optional>
#include <span>
#include <utility>

namespace {

std::uint64_t Mixed(std::uint64_t one, std::uint64_t other)
{
	one = (one ^ other) * 0x9e3779b97f4a7c15;
	return one ^ one >> 29;
}

// Returns a hash of all that decides how a piece looks.
std::uint64_t SignOf(const Quad &quad, std::uint64_t picture, const PixelArea &clip)
{
	std::uint64_t sign = picture;
	auto add = [&](float one, float other) {
		sign =
			Mixed(sign, std::uint64_t(std::bit_cast<std::uint32_t>(one)) << 32 | std::bit_cast<std::uint32_t>(other));
	};
	for (const Vec2 corner : quad.corners)
		add(corner.x, corner.y);
	add(quad.part.left, quad.part.bottom);
	add(quad.part.right, quad.part.top);
	add(quad.factor.r, quad.factor.g);
	add(quad.factor.b, quad.factor.a);
	sign = Mixed(sign, std::uint64_t(clip.left) << 32 | std::uint32_t(clip.top));
	return Mixed(sign, std::uint64_t(clip.right) << 32 | std::uint32_t(clip.bottom));
}

PixelArea AreaOf(const Pixels &pixels)
{
	return {0, 0, pixels.width, pixels.height};
}

PixelArea AreaAround(const Vec2 (&points)[4], float spread, int viewHeight)
{
	const Vec2 lowest = glm::min(glm::min(points[0], points[1]), glm::min(points[2], points[3])) - spread;
	const Vec2 highest = glm::max(glm::max(points[0], points[1]), glm::max(points[2], points[3])) + spread;
	return PixelsIn({lowest.x, lowest.y, highest.x, highest.y}, viewHeight);
}

// Returns the pixels that a quad may change. The wide transparent margins of many pictures are left out.
PixelArea AreaOf(const Quad &quad, int viewHeight)
{
	const PixelArea whole = AreaAround(quad.corners, 0, viewHeight);
	const Vec2 origin = quad.corners[0], right = quad.corners[1] - origin, up = quad.corners[3] - origin;
	const bool isSkewed = glm::distance(origin + right + up, quad.corners[2]) > 1; // such as a line's piece at a bend
	if (quad.part != Rect{0, 0, 1, 1} || isSkewed)
		return whole;
	const Rect &filled = quad.image->Filled();
	auto at = [&](float x, float y) { return origin + right * x + up * y; };
	const Vec2 corners[] = {at(filled.left, filled.bottom), at(filled.right, filled.bottom),
		at(filled.right, filled.top), at(filled.left, filled.top)};
	// Smoothing spreads a texel over its neighbours.
	const float texel = std::max(glm::length(right) / quad.image->width, glm::length(up) / quad.image->height);
	return Common(whole, AreaAround(corners, std::max(4.f, 2 * texel), viewHeight));
}

// Returns the part of an area that `cover` does not hide if that part is a rectangle, and else the whole area.
PixelArea Beside(PixelArea area, const PixelArea &cover)
{
	const PixelArea hidden = Common(area, cover);
	if (hidden.Empty())
		return area;
	if (hidden.top == area.top && hidden.bottom == area.bottom) {
		if (hidden.left == area.left)
			area.left = hidden.right;
		else if (hidden.right == area.right)
			area.right = hidden.left;
	} else if (hidden.left == area.left && hidden.right == area.right) {
		if (hidden.top == area.top)
			area.top = hidden.bottom;
		else if (hidden.bottom == area.bottom)
			area.bottom = hidden.top;
	}
	return area;
}

int CountOf(const PixelArea &area)
{
	return (area.right - area.left) * (area.bottom - area.top);
}

// Makes two areas one if that hardly costs more to paint. Returns whether it did.
bool Unite(PixelArea &area, const PixelArea &other)
{
	constexpr int begun = 256; // pixels that could be painted in the time that each further area takes
	const PixelArea both = Around(area, other);
	if (CountOf(both) > CountOf(area) + CountOf(other) + begun)
		return false;
	area = both;
	return true;
}

void Add(std::vector<PixelArea> &areas, PixelArea added)
{
	for (std::size_t i = 0; i < areas.size();) {
		if (!Unite(added, areas[i])) {
			i++;
			continue;
		}
		areas[i] = areas.back();
		areas.pop_back();
		i = 0;
	}
	areas.push_back(added);
}

void Fill(Pixels &pixels, const PixelArea &area, std::uint32_t color)
{
	for (int y = area.top; y < area.bottom; y++)
		std::fill_n(&pixels.data[std::size_t(y) * pixels.width + area.left], area.right - area.left, color);
}

void CopyArea(const Pixels &from, Pixels &to, const PixelArea &area)
{
	for (int y = area.top; y < area.bottom; y++) {
		const std::size_t place = std::size_t(y) * to.width + area.left;
		std::copy_n(&from.data[place], area.right - area.left, &to.data[place]);
	}
}

PixelArea Moved(const PixelArea &area, int right, int down)
{
	return {area.left + right, area.top + down, area.right + right, area.bottom + down};
}

constexpr int TileSize = 64; // pixels; the ground is painted in tiles of this size
constexpr int PatientFrames = 4;

int TilesIn(int length)
{
	return (length + TileSize - 1) / TileSize;
}

}

void SoftwareCanvas::Begin(int width, int height, Color background)
{
	auto part = [](float value) { return std::uint32_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
	const std::uint32_t color =
		part(background.a) << 24 | part(background.r) << 16 | part(background.g) << 8 | part(background.b);
	if (width != mTarget.width || height != mTarget.height || color != mBackground) {
		mTarget = {width, height, std::vector<std::uint32_t>(std::size_t(width) * height)};
		mBackground = color;
		mIsBlank = true;
		mPainted.clear();
		mGround = {};
		mChanged.clear();
	}
	mPieces.clear();
	mIsFinished = false;
}

void SoftwareCanvas::Paint(const Quad *quads, int count, const Rect &clip)
{
	const PixelArea area = Common(PixelsIn(clip, mTarget.height), AreaOf(mTarget));
	if (area.Empty())
		return;
	for (int i = 0; i < count; i++) {
		const Quad quad = Rounded(quads[i]);
		const PixelArea touched = Common(area, AreaOf(quad, mTarget.height));
		if (touched.Empty() || quad.factor == Color{0, 0, 0, 0})
			continue;
		quad.image->wasSeen = true;
		const std::uint64_t picture = quad.image->Version();
		mPieces.push_back({quad, picture, area, touched, SignOf(quad, picture, area), touched});
	}
}

void SoftwareCanvas::Finish()
{
	if (std::exchange(mIsFinished, true))
		return;
	mFrame++;
	const std::vector<PixelArea> uncovered = Scroll();
	std::vector<PixelArea> stirred = Compare();
	for (const PixelArea &area : uncovered)
		Add(stirred, area);
	if (std::exchange(mIsBlank, false))
		stirred = {AreaOf(mTarget)};
	if (uncovered.empty())
		SetGround();
	PaintAreas(stirred);
	if (!uncovered.empty())
		stirred = {AreaOf(mTarget)};
	for (const PixelArea &area : stirred)
		Add(mChanged, area);
	std::swap(mPainted, mPieces);
}

// When the view moves, it mostly shows the picture of the frame before, moved by some pixels. That picture is copied to
// its new place, as if its pieces had been painted there. Returns the areas that have come into sight, none when the
// view stands still.
std::vector<PixelArea> SoftwareCanvas::Scroll()
{
	const PixelArea view = AreaOf(mTarget);
	const Vec2 way = WayOfView();
	const int right = int(way.x), down = -int(way.y);
	const PixelArea kept = Common(view, Moved(view, right, down));
	if (way == Vec2(0) || kept.Empty())
		return {};
	// The picture of the ground will be repainted when the view has come to rest. Until then its memory is used here.
	Pixels moved = std::move(mGround.picture);
	mGround = {};
	if (moved.Empty())
		moved = mTarget;
	ShareRows(CountOf(view), [&](const PixelArea &rows) {
		const PixelArea area = Common(kept, rows);
		for (int y = area.top; y < area.bottom; y++)
			std::copy_n(&mTarget.data[std::size_t(y - down) * view.right + area.left - right], area.right - area.left,
				&moved.data[std::size_t(y) * view.right + area.left]);
	});
	std::swap(mTarget, moved);
	mGround.picture = std::move(moved);

	for (Piece &piece : mPainted) {
		for (Vec2 &corner : piece.quad.corners)
			corner += way;
		piece.area = Common(view, Moved(piece.area, right, down));
		piece.seen = Common(view, Moved(piece.seen, right, down));
		if (piece.clip != view)
			piece.clip = Common(view, Moved(piece.clip, right, down));
		piece.sign = SignOf(piece.quad, piece.picture, piece.clip);
	}
	std::erase_if(mPainted, [](const Piece &piece) { return piece.area.Empty(); });

	std::vector<PixelArea> uncovered;
	for (const PixelArea &side : {PixelArea{0, 0, view.right, kept.top}, {0, kept.bottom, view.right, view.bottom},
			 {0, kept.top, kept.left, kept.bottom}, {kept.right, kept.top, view.right, kept.bottom}})
		if (!side.Empty())
			uncovered.push_back(side);
	return uncovered;
}

// Returns by how many whole pixels the largest piece has moved since the frame before, to the right and up.
Vec2 SoftwareCanvas::WayOfView() const
{
	if (mIsBlank || mPieces.empty())
		return Vec2(0);
	const Piece &now = *std::ranges::max_element(mPieces, {}, [](const Piece &piece) { return CountOf(piece.area); });
	Vec2 way(mTarget.width, mTarget.height); // longer than any move that leaves some of the picture in view
	for (const Piece &before : mPainted) {
		const Vec2 step = now.quad.corners[0] - before.quad.corners[0];
		if (before.picture == now.picture && before.quad.part == now.quad.part &&
			now.quad.corners[2] - before.quad.corners[2] == step && glm::length(step) < glm::length(way))
			way = step;
	}
	// A shorter move can wait for one of the next frames.
	const bool isFar = !isPatient || mFrame % PatientFrames == 0 || glm::length(way) > ShortestWay();
	return isFar && glm::round(way) == way ? way : Vec2(0);
}

// Returns the areas that have to be painted: where a piece has come, gone or changed. All other pieces look as in the
// frame before.
std::vector<PixelArea> SoftwareCanvas::Compare()
{
	// Returns how many pieces come before the one with this hash, or 0 when none of the next ones has it.
	auto countBefore = [](std::uint64_t sign, std::span<const Piece> pieces) {
		constexpr std::size_t farthest = 32;
		for (std::size_t i = 1; i < std::min(pieces.size(), farthest); i++)
			if (pieces[i].sign == sign)
				return i;
		return std::size_t(0);
	};
	auto pass = [](std::span<Piece> &pieces, std::size_t count) {
		for (Piece &piece : pieces.first(count))
			piece.hasStirred = true;
		pieces = pieces.subspan(count);
	};
	for (Piece &piece : mPainted)
		piece.hasStirred = false;
	std::span<Piece> now = mPieces, before = mPainted;
	while (!now.empty() && !before.empty()) {
		const bool isSame = now[0].sign == before[0].sign;
		if (isSame || CanWait(now[0], before[0])) {
			if (!isSame)
				Wait(now[0], before[0]);
			now = now.subspan(1);
			before = before.subspan(1);
		} else if (const std::size_t added = countBefore(before[0].sign, now)) {
			pass(now, added);
		} else if (const std::size_t gone = countBefore(now[0].sign, before)) {
			pass(before, gone);
		} else {
			pass(now, 1);
			pass(before, 1);
		}
	}
	pass(now, now.size());
	pass(before, before.size());
	Cover();

	std::vector<PixelArea> areas;
	std::optional<PixelArea> row; // an area of pieces that lie side by side, as letters do
	for (const std::vector<Piece> *pieces : {&mPainted, &mPieces}) {
		for (const Piece &piece : *pieces) {
			if (!piece.hasStirred || piece.seen.Empty() || (row && Unite(*row, piece.seen)))
				continue;
			if (row)
				Add(areas, *row);
			row = piece.seen;
		}
	}
	if (row)
		Add(areas, *row);
	return areas;
}

// Finds out which part of each piece is not covered by those above it.
void SoftwareCanvas::Cover()
{
	std::vector<PixelArea> covers;
	for (std::size_t i = mPieces.size(); i-- > 0;) {
		Piece &piece = mPieces[i];
		piece.seen = piece.area;
		for (const PixelArea &cover : covers)
			piece.seen = Beside(piece.seen, cover);
		if (IsCover(piece))
			covers.push_back(piece.area);
	}
}

bool SoftwareCanvas::IsCover(const Piece &piece)
{
	constexpr int smallest = 32; // a 32nd of the view; a smaller piece hides too little to be worth the search
	if (CountOf(piece.seen) < CountOf(AreaOf(mTarget)) / smallest || piece.quad.factor.a != 1 || !IsUpright(piece.quad))
		return false;
	const Rect &part = piece.quad.part;
	std::uint64_t sign = ImageForSizeOf(piece.quad).Version();
	for (float side : {part.left, part.bottom, part.right, part.top})
		sign = Mixed(sign, std::bit_cast<std::uint32_t>(side));
	constexpr std::size_t most = 1000;
	if (mSolid.size() > most)
		mSolid.clear();
	const auto [known, isNew] = mSolid.try_emplace(sign);
	if (isNew)
		known->second = IsSolid(piece.quad);
	return known->second;
}

// Returns the distance in pixels up to which a move can wait for a later frame.
float SoftwareCanvas::ShortestWay() const
{
	return std::max(0.5f, mTarget.height / 1280.f);
}

// Whether a piece may still be shown as it was painted last.
bool SoftwareCanvas::CanWait(const Piece &now, const Piece &before) const
{
	if (!isPatient || mFrame % PatientFrames == 0 || now.picture != before.picture || now.clip != before.clip ||
		now.quad.part != before.quad.part)
		return false;
	constexpr float faintest = 0.06f;
	for (int i = 0; i < 4; i++)
		if (glm::distance(now.quad.corners[i], before.quad.corners[i]) > ShortestWay())
			return false;
	const Color &one = now.quad.factor, &other = before.quad.factor;
	return std::max({std::abs(one.r - other.r), std::abs(one.g - other.g), std::abs(one.b - other.b),
			   std::abs(one.a - other.a)}) <= faintest;
}

// Shows a piece as it was painted last. A moved view may have brought more of it into sight.
void SoftwareCanvas::Wait(Piece &now, const Piece &before) const
{
	now = before;
	now.area = Common(now.clip, AreaOf(now.quad, mTarget.height));
}

// Chooses the pieces of the ground: all lowest ones that lie still. While the view moves there are none. After that
// they are recounted now and then, since some pieces move only for a moment.
void SoftwareCanvas::SetGround()
{
	constexpr int betweenLooks = 60; // frames
	const auto isSame = [](const Piece &one, const Piece &other) { return one.sign == other.sign; };
	const int still = int(std::ranges::mismatch(mPieces, mPainted, isSame).in1 - mPieces.begin());
	mGround.stillCount = std::min(mGround.stillCount, still);
	const bool hasMore = ++mGround.frames >= betweenLooks && mGround.stillCount > mGround.pieceCount;
	if (still < mGround.pieceCount || mGround.pieceCount == 0 || hasMore) {
		mGround.pieceCount = hasMore ? mGround.stillCount : still;
		mGround.isTilePainted.assign(std::size_t(TilesIn(mTarget.width)) * TilesIn(mTarget.height), false);
	}
	if (mGround.frames >= betweenLooks) {
		mGround.frames = 0;
		mGround.stillCount = int(mPieces.size());
	}
}

void SoftwareCanvas::PaintAreas(const std::vector<PixelArea> &areas)
{
	if (areas.empty())
		return;
	if (mGround.pieceCount > 0 && mGround.picture.Empty())
		mGround.picture = mTarget;
	int size = 0;
	for (const PixelArea &area : areas)
		size += CountOf(area);
	// Pictures are unpacked and made smaller when they are first asked for, which must not happen twice at once.
	if (size >= largeArea)
		for (const Piece &piece : mPieces)
			ImageForSizeOf(piece.quad).Get();
	ShareRows(size, [&](const PixelArea &rows) {
		for (const PixelArea &area : areas)
			if (const PixelArea part = Common(area, rows); !part.Empty())
				PaintArea(part);
	});
}

// Gives the whole view to `work`. When many pixels are to be painted, as `size` says, several threads share it, some
// rows of tiles at a time.
void SoftwareCanvas::ShareRows(int size, const std::function<void(const PixelArea &rows)> &work)
{
	if (size < largeArea)
		return work(AreaOf(mTarget));
	constexpr int height = 2 * TileSize;
	std::atomic<int> next = 0;
	auto workOn = [&] {
		for (int band; (band = next++) * height < mTarget.height;)
			work(Common(AreaOf(mTarget), {0, band * height, mTarget.width, (band + 1) * height}));
	};
	mCrew.Share(workOn);
}

void SoftwareCanvas::PaintArea(const PixelArea &area)
{
	if (mGround.pieceCount == 0) {
		Fill(mTarget, area, mBackground);
	} else {
		PaintGround(area);
		CopyArea(mGround.picture, mTarget, area);
	}
	for (std::size_t i = mGround.pieceCount; i < mPieces.size(); i++)
		if (const PixelArea part = Common(mPieces[i].seen, area); !part.Empty())
			PaintQuad(mPieces[i].quad, mTarget, part);
}

// Paints the tiles of the ground below an area that are still missing.
void SoftwareCanvas::PaintGround(const PixelArea &area)
{
	for (int row = area.top / TileSize; row < TilesIn(area.bottom); row++) {
		for (int column = area.left / TileSize; column < TilesIn(area.right); column++) {
			char &isPainted = mGround.isTilePainted[std::size_t(row) * TilesIn(mTarget.width) + column];
			if (isPainted)
				continue;
			isPainted = true;
			const PixelArea tile = Common(
				AreaOf(mTarget), {column * TileSize, row * TileSize, (column + 1) * TileSize, (row + 1) * TileSize});
			Fill(mGround.picture, tile, mBackground);
			for (int i = 0; i < mGround.pieceCount; i++) // also pieces that are covered now
				if (const PixelArea part = Common(mPieces[i].area, tile); !part.Empty())
					PaintQuad(mPieces[i].quad, mGround.picture, part);
		}
	}
}

Pixels SoftwareCanvas::Read()
{
	Finish();
	return mTarget;
}

std::vector<PixelArea> SoftwareCanvas::TakeChanged()
{
	return std::exchange(mChanged, {});
}
