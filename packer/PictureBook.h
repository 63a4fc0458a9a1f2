#pragma once

#include "packer/Picture.h"
#include "packer/Source.h"

#include <deque>
#include <map>
#include <memory>
#include <mutex>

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
// Each layer lies above the earlier ones: box, oval, shape, line, star, glyph, text, use, and outline and shadow, which
// are made from all that is there so far. After `under`, a layer lies below everything.
//
// A shape may say: fill (one colour, or two from top to bottom), edge, blur, turn, and for a solid thing
//     rim 8 [0.9]          its edge is rounded over so many pixels and lit from above; how strongly
//     sunken 6 [0.5]       the same for a hollow
//     shine 0.5            how much of the light the rim mirrors
//     lip 6 #3f9422        how thick the thing is: so much more of it shows below, in this colour
//
// Things that stand on the board are lit as if modelled. Picture characters always are; shapes are in all pictures
// below the line `modelled` of a file, but for those whose first line ends with `flat`. They also have
//     contour 2 [#33521c]  a line around all that is there, in the colours next to it
//     ground 64 110 128    the shade on the ground: where the thing stands, and how wide it is there
//
// What grows is made of many small parts, which chance places in the same way each time:
//     crown 64 50 112 84 #2f7330 #58a53e #a9e06c     middle, size, and the colours of its leaves from shade to light
//     bush 70 64 118 92 #3d7f35 #62aa45 #9fd766
//     vine 20 90 116 90 70 128 24 leaf fern moss lime          leaves about a soft line, so wide
//     blades 32 39 48 30 #7fbf4c #8dcb57             a tuft: its foot, its size, its colours
//     fronds 95 83 75 300 fern moss lime             palm leaves about a point: their length, over how many degrees
//     blossom 20 20 16 #ff9fc0 #ffe27a               middle, radius, petals, eye
//     cloud 128 146 256 wide                         also: tall, large, small; then its four colours, unless it is day
//     strew 8 apple pear over 64 50 40 30 size 16    pieces in an oval; also `around` one, and `along` a line. They may
//                                                    say how far apart they are, and turn by up to so many degrees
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
		bool isModelled = false;
		std::deque<Line> layers;

		bool IsTexture() const { return kind == Kind::Texture || kind == Kind::Icon; }
		bool IsSprite() const { return kind == Kind::Sprite || kind == Kind::Icon; }
	};

	// Reads all files of a folder.
	explicit PictureBook(const std::filesystem::path &folder);

	const std::vector<std::unique_ptr<Entry>> &Entries() const { return mEntries; }
	bool Has(const std::string &name) const { return mByName.contains(name); }
	// Returns everything that the look of a picture depends on, as one text (see Workshop). Throws when the picture
	// uses itself, or another one that does not exist.
	std::string Recipe(const Entry &entry, int depth = 0) const;
	std::string Recipe(const std::string &name) const;
	// Reads a colour: a name, or digits such as #7cc36a.
	Pixel ReadColor(Line &line) const;
	// Draws a picture, with `scale` pixels for each described one. Call Recipe first, which refuses pictures that use
	// themselves: drawing one would never end. Any number of threads may draw at once. Each picture is drawn once and
	// kept, since many are parts of others.
	const Picture &Draw(const Entry &entry, int scale = 1) const;
	const Picture &Draw(const std::string &name, int scale) const;
	// Draws a picture without keeping it, for those that are needed only once: all textures together would take 200 MB.
	Picture DrawLayers(const Entry &entry, int scale) const;

private:
	void Read(const std::filesystem::path &file);
	void ReadEntry(Line &line, Kind kind, const std::string &file);
	bool IsColor(const Line &line) const;
	// All that a line says about a shape after its place and size.
	struct Filling {
		Paint paint;
		float turn = 0;
		float lip = 0; // how far the shape stands out of its ground
		Pixel lipColor;
	};
	Filling ReadFilling(Line &line) const;
	void DrawShape(Picture &picture, Shape shape, Filling filling, bool isModelled, int scale) const;
	Stamp ReadStamp(Line &line, const Picture &picture) const;
	void DrawLayer(const Entry &entry, Picture &picture, Line line, int scale) const;
	bool DrawPlant(const std::string &kind, Picture &picture, Line &line, int scale) const;
	void Strew(Picture &picture, Line &line, int scale) const;
	// The pictures that a layer takes from elsewhere.
	std::vector<std::string> UsedBy(Line layer) const;
	const Entry &Find(const Line &line, const std::string &name) const;
	const Entry &Find(const std::string &name) const;

	bool mIsModelled = false; // whether the file that is being read has had its line `modelled`
	std::map<std::string, Pixel> mColors;
	std::string mColorText;
	std::vector<std::unique_ptr<Entry>> mEntries;
	std::map<std::string, Entry *> mByName;
	struct Drawn {
		std::once_flag isReady;
		Picture picture;
	};
	mutable std::mutex mLock;
	mutable std::map<std::pair<const Entry *, int>, Drawn> mDrawn; // by picture and scale
};

}
