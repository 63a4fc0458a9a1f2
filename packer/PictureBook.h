#pragma once

#include "packer/Picture.h"
#include "packer/Source.h"

#include <deque>
#include <map>
#include <memory>

namespace packer {

// All pictures of the game, described in text files:
//
//     color leaf #7cc36a
//
//     # What a player sees first.
//     texture seedling 128 128            a picture of its own
//         oval 64 112 40 10 fill #00000040 blur 6
//         glyph 🌱 64 66 96               centre and size; also: turn, flip, fade, hue, vivid, light, tint
//         outline 3 #ffffff
//     sprite button 96 64 border 24       one of many in a shared texture; its borders keep their size
//         box 2 2 92 60 round 24 fill leaf #5aa04c edge 3 #ffffff80
//     icon coin 64 64                     both a texture and a sprite
//     piece leafy 64 64                   only a part of others: `use leafy 32 32 64`
//
// Layers come one above the other: box, oval, shape, line, star, glyph, text, use, and outline and shadow, which take
// what is there so far. After `under` a layer comes below all that is there.
//
// A shape may say: fill (one colour, or two from top to bottom), edge, blur, turn, and for a solid thing
//     rim 8 [0.9]          its edge is rounded over so many pixels and lit from above; how strongly
//     sunken 6 [0.5]       the same for a hollow
//     shine 0.5            how much of the light the rim mirrors
//     lip 6 #3f9422        how thick the thing is: so much more of it shows below, in this colour
class PictureBook {
public:
	enum class Kind { Piece, Texture, Sprite, Icon };
	struct Entry {
		Kind kind;
		std::string name;
		std::string file;
		std::string place; // file and line
		int width = 0, height = 0;
		int left = 0, right = 0, top = 0, bottom = 0; // borders of a stretched sprite
		std::deque<Line> layers;

		bool IsTexture() const { return kind == Kind::Texture || kind == Kind::Icon; }
		bool IsSprite() const { return kind == Kind::Sprite || kind == Kind::Icon; }
	};

	// All files of a folder.
	explicit PictureBook(const std::filesystem::path &folder);

	const std::vector<std::unique_ptr<Entry>> &Entries() const { return mEntries; }
	bool Has(const std::string &name) const { return mByName.contains(name); }
	// Everything that the look of a picture depends on. Throws where it uses what does not exist, or itself.
	std::string Recipe(const Entry &entry, int depth = 0) const;
	std::string Recipe(const std::string &name) const;
	// With so many pixels for each described one. Any number of threads may draw at once, but only after Recipe.
	Picture Draw(const Entry &entry, int scale = 1) const;
	Picture Draw(const std::string &name, int scale) const;

private:
	void Read(const std::filesystem::path &file);
	void ReadEntry(Line &line, Kind kind, const std::string &file);
	Pixel ReadColor(Line &line) const;
	bool IsColor(const Line &line) const;
	// All that a line says about a shape behind its place and size.
	struct Filling {
		Paint paint;
		float turn = 0;
		float lip = 0; // how far the shape stands out of its ground
		Pixel lipColor;
	};
	Filling ReadFilling(Line &line) const;
	void DrawShape(Picture &picture, Shape shape, Filling filling, int scale) const;
	Stamp ReadStamp(Line &line, const Picture &picture) const;
	void DrawLayer(Picture &picture, Line line, int scale) const;
	const Entry &Find(const Line &line, const std::string &name) const;
	const Entry &Find(const std::string &name) const;

	std::map<std::string, Pixel> mColors;
	std::string mColorText;
	std::vector<std::unique_ptr<Entry>> mEntries;
	std::map<std::string, Entry *> mByName;
};

}
