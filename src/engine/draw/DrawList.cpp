#include "engine/draw/DrawList.h"

#include "engine/draw/Atlas.h"
#include "engine/draw/Font.h"
#include "engine/draw/LetterPages.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/TextureImage.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <bit>
#include <cmath>

namespace {

// Look::TransparentGrey paints the picture in grey and then in its colours, with these opacities.
constexpr float TransparentGreyAlpha = 0.2f, TransparentColorAlpha = 0.6f;

// Maps a signed number to an unsigned one of 16 bits that sorts in the same way.
std::uint64_t Sortable(int number)
{
	return std::uint64_t(std::clamp(number, -32768, 32767) + 32768);
}

std::uint64_t FartherFirst(float distance)
{
	const auto bits = std::bit_cast<std::uint32_t>(distance);
	const std::uint32_t rising = bits & 0x80000000 ? ~bits : bits | 0x80000000;
	return ~rising;
}

// Returns the bounds of the corners, or an empty rectangle when a corner is no finite number, as after a division by 0.
Rect BoundsOf(const Vec2 (&corners)[4])
{
	const Vec2 sum = corners[0] + corners[1] + corners[2] + corners[3];
	if (!std::isfinite(sum.x + sum.y))
		return {};
	const Vec2 lowest = glm::min(glm::min(corners[0], corners[1]), glm::min(corners[2], corners[3]));
	const Vec2 highest = glm::max(glm::max(corners[0], corners[1]), glm::max(corners[2], corners[3]));
	return {lowest.x, lowest.y, highest.x, highest.y};
}

Color MultipliedIn(Color color)
{
	return {color.r * color.a, color.g * color.a, color.b * color.a, color.a};
}

Color GreyOf(Color color)
{
	const float grey = color.r * 0.3f + color.g * 0.59f + color.b * 0.11f;
	return {grey, grey, grey, color.a};
}

// A white pixel, for lines and plain areas.
const Texture &White()
{
	static const Texture white = Texture::FromPixels("white", {1, 1, {~0u}});
	return white;
}

}

void DrawList::Clear(Vec2 viewSize)
{
	mView = {0, 0, viewSize.x, viewSize.y};
	mCount = 0;
	mQuads.clear();
	mKeys.clear();
	mIsSorted = true;
	mLetters = LetterPages::Current();
}

// Begins a new entry. Returns null when nothing of it can be seen.
DrawList::Entry *DrawList::Begin(const DrawOrder &order, const Rect &bounds, const Brush &brush)
{
	const Rect clip = Common(mView, brush.clip);
	const Rect area = Common(bounds, clip);
	if (area.Empty() || brush.color.a <= 0)
		return nullptr;
	mKeys.push_back({Sortable(order.sorting) << 48 | Sortable(order.panelDepth) << 32 | Sortable(order.panel) << 16 |
						 Sortable(order.widgetDepth),
		FartherFirst(order.distance) << 32 | std::uint32_t(mCount)});
	mIsSorted = false;
	if (mCount == int(mEntries.size()))
		mEntries.emplace_back();
	Entry &entry = mEntries[mCount++];
	entry.name.clear();
	entry.text.clear();
	entry.area = area;
	entry.clip = clip;
	entry.firstQuad = int(mQuads.size());
	entry.quadCount = 0;
	return &entry;
}

void DrawList::AddQuad(Entry &entry, const Vec2 (&corners)[4], const Rect &part, const Brush &brush)
{
	auto add = [&](TextureImage &image, Color factor) {
		mQuads.push_back({&image, {corners[0], corners[1], corners[2], corners[3]}, part, factor});
		entry.quadCount++;
	};
	TextureImage &image = *entry.texture.Image();
	Color factor = MultipliedIn(brush.color);
	switch (brush.look) {
	case Look::Normal:
		add(image, factor);
		break;
	case Look::Grey:
		add(image.Grey(), factor);
		break;
	case Look::TransparentGrey: {
		const Color &color = brush.color;
		add(image.Grey(), MultipliedIn({color.r, color.g, color.b, color.a * TransparentGreyAlpha}));
		add(image, MultipliedIn({color.r, color.g, color.b, color.a * TransparentColorAlpha}));
		break;
	}
	case Look::Additive:
		factor.a = 0;
		add(image, factor);
		break;
	case Look::Fill: {
		// The picture darkens by the phase, but still covers what lies below it. The fill colour is then added.
		const float phase = std::clamp(brush.fillPhase, 0.f, 1.f), rest = 1 - phase;
		add(image, {factor.r * rest, factor.g * rest, factor.b * rest, factor.a});
		const float share = phase * factor.a;
		if (share > 0)
			add(image.Silhouette(), {brush.fill.r * share, brush.fill.g * share, brush.fill.b * share, 0});
		break;
	}
	}
}

void DrawList::Add(const DrawOrder &order, const Placement &at, const Rect &area, const Texture &texture,
	const Brush &brush, const Rect &part)
{
	if (part.left < 0 || part.bottom < 0 || part.right > 1 || part.top > 1) {
		AddRepeated(order, at, area, texture, brush, part);
		return;
	}
	Add(order,
		{at.At({area.left, area.bottom}), at.At({area.right, area.bottom}), at.At({area.right, area.top}),
			at.At({area.left, area.top})},
		texture, brush, part);
}

void DrawList::AddArea(const DrawOrder &order, const Placement &at, const Rect &area, const Brush &brush)
{
	Add(order, at, area, White(), brush);
}

// Adds the texture again and again, as far as `part` reaches beyond 0 or 1.
void DrawList::AddRepeated(const DrawOrder &order, const Placement &at, const Rect &area, const Texture &texture,
	const Brush &brush, const Rect &part)
{
	constexpr int most = 64;
	const Vec2 unit = {area.Width() / part.Width(), area.Height() / part.Height()};
	const int left = int(std::floor(part.left)), bottom = int(std::floor(part.bottom));
	const int right = std::min(int(std::ceil(part.right)), left + most);
	const int top = std::min(int(std::ceil(part.top)), bottom + most);
	for (int y = bottom; y < top; y++) {
		for (int x = left; x < right; x++) {
			const Rect piece = Common(part, {float(x), float(y), x + 1.f, y + 1.f});
			const Placement corner = at.Moved({area.left, area.bottom});
			const Rect place{(piece.left - part.left) * unit.x, (piece.bottom - part.bottom) * unit.y,
				(piece.right - part.left) * unit.x, (piece.top - part.bottom) * unit.y};
			Add(order, corner, place, texture, brush,
				{piece.left - x, piece.bottom - y, piece.right - x, piece.top - y});
		}
	}
}

void DrawList::Add(
	const DrawOrder &order, const Vec2 (&corners)[4], const Texture &texture, const Brush &brush, const Rect &part)
{
	if (!texture)
		return;
	if (Entry *entry = Begin(order, BoundsOf(corners), brush)) {
		entry->texture = texture;
		AddQuad(*entry, corners, part, brush);
	}
}

void DrawList::Add(
	const DrawOrder &order, const Placement &at, const Rect &area, const AtlasSprite &sprite, const Brush &brush)
{
	if (!sprite.texture)
		return;
	const Vec2 corners[4] = {at.At({area.left, area.bottom}), at.At({area.right, area.bottom}),
		at.At({area.right, area.top}), at.At({area.left, area.top})};
	Entry *entry = Begin(order, BoundsOf(corners), brush);
	if (!entry)
		return;
	entry->texture = sprite.texture;
	entry->name = sprite.name;
	if (!sprite.HasBorder()) {
		AddQuad(*entry, corners, sprite.part, brush);
		return;
	}

	// Borders that do not fit into the area shrink together.
	const Rect &border = sprite.border, &part = sprite.part;
	const float wide = std::min(1.f, area.Width() / std::max(border.left + border.right, 0.01f));
	const float high = std::min(1.f, area.Height() / std::max(border.bottom + border.top, 0.01f));
	const float x[4] = {area.left, area.left + border.left * wide, area.right - border.right * wide, area.right};
	const float y[4] = {area.bottom, area.bottom + border.bottom * high, area.top - border.top * high, area.top};
	const Vec2 unit = {part.Width() / sprite.width, part.Height() / sprite.height};
	const float u[4] = {part.left, part.left + border.left * unit.x, part.right - border.right * unit.x, part.right};
	const float v[4] = {part.bottom, part.bottom + border.bottom * unit.y, part.top - border.top * unit.y, part.top};
	for (int row = 0; row < 3; row++)
		for (int column = 0; column < 3; column++)
			if (x[column + 1] > x[column] && y[row + 1] > y[row])
				AddQuad(*entry,
					{at.At({x[column], y[row]}), at.At({x[column + 1], y[row]}), at.At({x[column + 1], y[row + 1]}),
						at.At({x[column], y[row + 1]})},
					{u[column], v[row], u[column + 1], v[row + 1]}, brush);
}

void DrawList::Add(
	const DrawOrder &order, const Placement &at, const TextLayout &text, const Brush &brush, const TextEffect &effect)
{
	const Vec2 size = text.Size();
	const Vec2 corners[4] = {at.At({0, -size.y}), at.At({size.x, -size.y}), at.At({size.x, 0}), at.At({0, 0})};
	Entry *entry = text.Letters().empty() ? nullptr : Begin(order, BoundsOf(corners), brush);
	if (!entry)
		return;
	entry->texture = {};
	entry->text = text.PlainText();

	const float exact = text.Style().size * glm::length(at.up);
	const int paintSize = text.PaintSize(exact);
	const bool isUpright = at.right.y == 0 && at.up.x == 0 && at.right.x > 0 && at.up.y > 0;
	// Letters of just the right size go to whole pixels, which keeps them sharp.
	const bool isSharp = isUpright && std::abs(exact - paintSize) <= 0.5f && std::abs(at.right.x - at.up.y) < 0.01f;
	const Vec2 right = isSharp ? Vec2(1, 0) : at.right * (text.Style().size / paintSize);
	const Vec2 up = isSharp ? Vec2(0, 1) : at.up * (text.Style().size / paintSize);
	const bool isGrey = brush.look == Look::Grey || brush.look == Look::TransparentGrey;

	auto addQuad = [&](TextureImage &image, const Placement &place, const Rect &area, const Rect &part, Color color) {
		mQuads.push_back({&image,
			{place.At({area.left, area.bottom}), place.At({area.right, area.bottom}), place.At({area.right, area.top}),
				place.At({area.left, area.top})},
			part, MultipliedIn((isGrey ? GreyOf(color) : color) * effect.light)});
		entry->quadCount++;
	};
	const bool isShaded = !(effect.top == effect.bottom);
	// Cuts a letter into rows of one pixel, each in its own shade.
	auto addShaded = [&](const LetterPages::Letter &painted, const Placement &place, Color color) {
		const int rows = std::max(1, int(std::lround(painted.area.Height())));
		for (int i = 0; i < rows; i++) {
			const float low = float(i) / rows, high = float(i + 1) / rows;
			auto cut = [&](Rect area) {
				return Rect{
					area.left, glm::mix(area.bottom, area.top, low), area.right, glm::mix(area.bottom, area.top, high)};
			};
			auto shade = [&](float Color::*part) {
				return color.*part * glm::mix(effect.bottom.*part, effect.top.*part, high);
			};
			addQuad(*painted.page, place, cut(painted.area), cut(painted.part),
				{shade(&Color::r), shade(&Color::g), shade(&Color::b), shade(&Color::a)});
		}
	};
	auto addLetters = [&](Outline outline) {
		for (const TextLayout::Letter &letter : text.Letters()) {
			const LetterPages::Letter &painted = mLetters->Find(*letter.glyph, paintSize, outline);
			if (!painted.page)
				continue;
			Vec2 origin = at.At(letter.place);
			if (isSharp)
				origin = glm::round(origin);
			Color color = text.ColorOf(letter.color, brush.color);
			if (outline != Outline::None)
				color = {effect.color.r, effect.color.g, effect.color.b, effect.color.a * color.a};
			else if (letter.glyph->isPicture)
				color = {1, 1, 1, color.a};
			if (isShaded && outline == Outline::None && !letter.glyph->isPicture)
				addShaded(painted, {origin, right, up}, color);
			else
				addQuad(*painted.page, {origin, right, up}, painted.area, painted.part,
					outline == Outline::None ? color * effect.top : color);
		}
	};
	if (effect.outline != Outline::None)
		addLetters(effect.outline);
	addLetters(Outline::None);
	for (const TextLayout::Line &line : text.Underlines())
		addQuad(*White().Image(), at, line.area, {0, 0, 1, 1}, text.ColorOf(line.color, brush.color));
}

void DrawList::Sort() const
{
	if (!mIsSorted && !std::is_sorted(mKeys.begin(), mKeys.end()))
		std::sort(mKeys.begin(), mKeys.end());
	mIsSorted = true;
}

void DrawList::Paint(Canvas &canvas)
{
	Sort();
	for (const Key &key : mKeys) {
		const Entry &entry = mEntries[std::uint32_t(key.lower)];
		canvas.Paint(&mQuads[entry.firstQuad], entry.quadCount, entry.clip);
	}
}

std::vector<DrawList::Shown> DrawList::Entries() const
{
	Sort();
	std::vector<Shown> shown;
	for (const Key &key : mKeys) {
		const Entry &entry = mEntries[std::uint32_t(key.lower)];
		shown.push_back({entry.name.empty() ? entry.texture.Name() : entry.name, entry.text, entry.area});
	}
	return shown;
}
