#pragma once

#include "engine/FieldText.h"
#include "engine/Math.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Texture.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class LetterPages;
class TextLayout;
struct AtlasSprite;

// The place of something in the order of drawing. What is drawn later covers what is drawn earlier. The first field
// that differs decides; things that are equal in all fields are drawn in the order in which they were added.
struct DrawOrder {
	int sorting = 0;
	int panelDepth = 0;
	int panel = 0; // a number for each panel, so that two windows of equal depth do not mix
	int widgetDepth = 0;
	// The distance from the camera. Farther things are drawn first; what has no distance, such as widgets, comes before
	// them.
	float distance = 1e9f;
};

// The affine transform from a plane to the screen: its origin, and what one unit to the right and one unit up become,
// all in pixels from the bottom left of the view. It includes rotation, mirroring and scaling.
struct Placement {
	Vec2 origin{0, 0};
	Vec2 right{1, 0};
	Vec2 up{0, 1};

	Vec2 At(Vec2 point) const { return origin + right * point.x + up * point.y; }
	Placement Moved(Vec2 by) const { return {At(by), right, up}; }
};

enum class Look : std::uint8_t {
	Normal,          // tinted by the colour
	Grey,            // in shades of grey
	TransparentGrey, // paler, and transparent
	Fill,            // blended towards the fill colour by its phase
	Additive,        // adds light, for glows and sparks
};

struct Brush {
	static constexpr Rect Everywhere{-1e9f, -1e9f, 1e9f, 1e9f};

	Color color;
	Look look = Look::Normal;
	Color fill{0, 0, 0, 1};
	float fillPhase = 0;
	Rect clip = Everywhere; // in pixels from the bottom left of the view
};

// The line around letters: copies of them moved in four or eight directions, or a round edge that is thicker below, as
// if the letters were raised.
enum class Outline : std::uint8_t { None, Four, Eight, Round };
template <>
struct EnumNames<Outline> {
	static constexpr std::string_view names[] = {"none", "four", "eight", "round"};
};
struct TextEffect {
	Outline outline = Outline::None;
	Color color{0, 0, 0, 1};
	// The letters' own colour is multiplied by these, from their upper edge to the lower one.
	Color top, bottom;
	Color light; // multiplies all letters, even those with a colour of their own by mark-up
};

// Everything that one camera shows in a frame: labels, sprites, board elements, particles. Components add what they
// show, in the order of the hierarchy; the list leaves out what cannot be seen, sorts the rest and paints it. It works
// without a screen too, and tests read from it what a player would see.
class DrawList {
public:
	// Empties the list for a new frame, with a view of this many pixels.
	void Clear(Vec2 viewSize);

	// Adds a picture stretched over an area of the plane, or the part of it that is given from 0 to 1. The picture
	// repeats where the part reaches beyond 0 or 1.
	void Add(const DrawOrder &order, const Placement &at, const Rect &area, const Texture &texture, const Brush &brush,
		const Rect &part = {0, 0, 1, 1});
	void AddArea(const DrawOrder &order, const Placement &at, const Rect &area, const Brush &brush);
	// Adds a sprite. Its borders are as wide as in the atlas, in units of the plane.
	void Add(
		const DrawOrder &order, const Placement &at, const Rect &area, const AtlasSprite &sprite, const Brush &brush);
	// Adds a text whose top left corner lies at the origin of the plane.
	void Add(const DrawOrder &order, const Placement &at, const TextLayout &text, const Brush &brush,
		const TextEffect &effect = {});
	// Adds a picture with four free corners (bottom left, bottom right, top right, top left), for lines and trails.
	void Add(const DrawOrder &order, const Vec2 (&corners)[4], const Texture &texture, const Brush &brush,
		const Rect &part = {0, 0, 1, 1});

	void Paint(Canvas &canvas);

	// One thing that can be seen. Entries returns them all, the lowest first.
	struct Shown {
		std::string name; // the name of the sprite or texture
		std::string text; // the text as the player reads it
		Rect area;        // in pixels from the bottom left of the view, without what is clipped away
	};
	std::vector<Shown> Entries() const;

private:
	struct Entry {
		Texture texture;
		std::string name;
		std::string text;
		Rect area;
		Rect clip;
		int firstQuad;
		int quadCount;
	};
	struct Key {
		std::uint64_t upper;
		std::uint64_t lower; // its lower 32 bits are the index of the entry
		bool operator<(const Key &other) const
		{
			return upper != other.upper ? upper < other.upper : lower < other.lower;
		}
	};

	void AddRepeated(const DrawOrder &order, const Placement &at, const Rect &area, const Texture &texture,
		const Brush &brush, const Rect &part);
	Entry *Begin(const DrawOrder &order, const Rect &bounds, const Brush &brush);
	void AddQuad(Entry &entry, const Vec2 (&corners)[4], const Rect &part, const Brush &brush);
	void Sort() const;

	Rect mView;
	std::vector<Entry> mEntries; // after this frame's entries, older ones stay, so that their memory is reused
	int mCount = 0;
	std::vector<Quad> mQuads;
	std::shared_ptr<LetterPages> mLetters;
	mutable std::vector<Key> mKeys;
	mutable bool mIsSorted = true;
};
