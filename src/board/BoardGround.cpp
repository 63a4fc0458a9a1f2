#include "board/BoardGround.h"

#include "core/AssetBundleMgr.h"
#include "engine/Bundle.h"
#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/draw/TextureImage.h"

#include <algorithm>

DESCRIBE(BoardGround)

namespace {
constexpr float NearFrom = 72;  // pixels a cell on the screen; below that, the one picture is sharp enough
constexpr float EarlyBy = 0.5f; // pieces up to this many cells outside the view are unpacked early
constexpr float KeptFor = 4;    // pieces farther than this many cells outside the view are dropped
}

std::string BoardGround::PieceName(std::string_view ground, int column, int row)
{
	return std::string(ground) + "_" + std::to_string(column) + "_" + std::to_string(row);
}

Rect BoardGround::AreaOf(Piece piece) const
{
	const Rect all = LocalArea();
	const float left = all.left + piece.column * PieceCells, top = all.top - piece.row * PieceCells;
	return {left, std::max(all.bottom, top - PieceCells), std::min(all.right, left + PieceCells), top};
}

void BoardGround::Unpack(Piece piece)
{
	const std::string name = PieceName(material.texture.Name(), piece.column, piece.row);
	const auto bundle = AssetBundleMgr::getAssetBundle(AssetBundleMgr::GetAssetBundleNameByType(BundleKind::UiTexture));
	std::optional<Asset> asset = bundle ? bundle->Load(name) : std::nullopt;
	mNear[piece] = asset ? Texture::FromFile(name, std::move(asset->bytes)) : Texture();
	UnpackAside(mNear[piece]);
}

void BoardGround::OnDraw(const DrawContext &context)
{
	const Placement at = context.Lying(GetObject());
	const float cell = glm::length(at.right);
	if (cell < NearFrom) {
		mNear.clear();
		MeshRenderer::OnDraw(context);
		return;
	}

	const Rect all = LocalArea();
	const Vec2 middle = context.view.centre;
	// How far a piece lies outside the view, in cells.
	auto farness = [&](Piece piece) {
		const Rect area = AreaOf(piece);
		const Vec2 one = at.At({area.left, area.bottom}), other = at.At({area.right, area.top});
		const Vec2 lowest = glm::min(one, other), highest = glm::max(one, other);
		return std::max({lowest.x - 2 * middle.x, -highest.x, lowest.y - 2 * middle.y, -highest.y}) / cell;
	};
	auto fromMiddle = [&](Piece piece) {
		const Rect area = AreaOf(piece);
		return glm::length(at.At({(area.left + area.right) / 2, (area.bottom + area.top) / 2}) - middle);
	};
	std::erase_if(mNear, [&](const auto &known) { return farness(known.first) > KeptFor; });

	const DrawOrder order = context.OrderOf(GetObject(), sortingOrder);
	const Brush brush = BrushIn(context);
	std::optional<Piece> next;
	for (int row = 0; row * PieceCells < all.Height(); row++) {
		for (int column = 0; column * PieceCells < all.Width(); column++) {
			const Piece piece{column, row};
			if (farness(piece) > EarlyBy)
				continue;
			const auto known = mNear.find(piece);
			if (known == mNear.end() && (!next || fromMiddle(piece) < fromMiddle(*next)))
				next = piece;
			const Rect area = AreaOf(piece);
			if (known != mNear.end() && known->second)
				context.list.Add(order, at, area, known->second, brush);
			else
				context.list.Add(order, at, area, material.texture, brush,
					{(area.left - all.left) / all.Width(), (area.bottom - all.bottom) / all.Height(),
						(area.right - all.left) / all.Width(), (area.top - all.bottom) / all.Height()});
		}
	}
	if (next)
		Unpack(*next);
}
