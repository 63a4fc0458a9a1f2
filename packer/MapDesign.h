#pragma once

#include "packer/Picture.h"
#include "packer/Source.h"

#include <map>

namespace packer {

// How a board looks before anybody has played on it, drawn with signs as the player sees it:
//
//     map home 45 45
//     open 101                            areas that are open from the start
//     place . area 101                    what a sign in the first picture stands for: its area,
//     place ~ land 150                    and its land, of which some is sick and some is water
//     thing f 601                         an element in the second picture
//     paint swan 33.5 22                  a picture on the ground, at so many cells from the upper left corner
//     path 0.6 23.5 20 23.4 22 23.6 24    a way over the land: its width, and points on it;
//                                         `trail` leaves footprints only
//     plaza 20 20 2.6                     a round paved place: its middle, how far it reaches
//     shore DEEP NEAR SHALLOW FOAM WET DRY EARTH RIM
//                                         other colours from the sea up to the edge of the land
//     dusk #4a76c4                        it is evening; the ground keeps its own colours about its lamps:
//     lamp 20 20 4 #ff8c2c                place, how far it shines, colour
//     worker 701 24.5 20                  a small worker, at so many cells from the upper left corner
//     put 711 24 20                       one element in place of what the second picture shows there; the upper left
//                                         cell is 0 0
//     ground home                         in place of the first picture: the land of another map of this size, whose
//                                         ground is shown
//     places
//         ~~..~~
//     things
//         ...f..
//
// A large building is written at its upper right cell. Columns are counted from the right, as the board does.
class MapDesign {
public:
	enum Layer { Land, Elements, Areas, Fog, LayerCount };

	// Reads a map. With `isForOther`, only its land is wanted, for another map.
	explicit MapDesign(const std::filesystem::path &file, bool isForOther = false);

	const std::string &Name() const { return mName; }
	int Width() const { return mWidth; }
	int Height() const { return mHeight; }
	int At(Layer layer, int column, int row) const { return mLayers[layer][row * mWidth + column]; }
	const std::vector<int> &OpenAreas() const { return mOpenAreas; }

	// An area or an element that the file names.
	struct Meaning {
		Layer layer;
		int id = 0;
		std::string place; // file and line
	};
	const std::vector<Meaning> &Meanings() const { return mMeanings; }

	struct Painting {
		std::string picture;
		float x = 0, y = 0;
		std::string place; // file and line
	};
	const std::vector<Painting> &Paintings() const { return mPaintings; }

	struct Path {
		float width = 0;
		std::vector<float> points;
		bool isTrail = false;
	};
	const std::vector<Path> &Paths() const { return mPaths; }
	struct Plaza {
		float x = 0, y = 0, radius = 0;
	};
	const std::vector<Plaza> &Plazas() const { return mPlazas; }
	struct Shore {
		Pixel deep, near, shallow, foam, wet, dry, earth, rim;
	};
	const Shore &GetShore() const { return mShore; }
	struct Lamp {
		float x = 0, y = 0, radius = 0;
		Pixel color;
	};
	const std::vector<Lamp> &Lamps() const { return mLamps; }
	Pixel Dusk() const { return mDusk; }
	// Returns false for a map that uses the ground of another one.
	bool HasOwnGround() const { return mHasOwnGround; }
	// Returns the lines that only describe the look of the ground.
	const std::string &GroundText() const { return mGroundText; }

	struct Worker {
		int element = 0;
		float x = 0, z = 0; // on the ground of the board
	};
	const std::vector<Worker> &Workers() const { return mWorkers; }

	// Returns a layer as the game server keeps it: cells joined by ",", rows by line feeds.
	std::string ToText(Layer layer) const;

private:
	struct Place {
		int area = 0, land = 0, fog = 0;
	};

	void ReadPlace(Line &line);
	bool ReadGround(const std::string &kind, Line &line);
	void ReadPut(Line &line);
	void PutThings();
	// Reads the signs of one picture, row by row, and removes its lines from the list.
	std::vector<char> ReadPicture(const Line &title, std::deque<Line> &lines) const;

	std::string mName;
	int mWidth = 0, mHeight = 0;
	std::vector<int> mOpenAreas;
	std::vector<Painting> mPaintings;
	std::vector<Path> mPaths;
	std::vector<Plaza> mPlazas;
	std::vector<Lamp> mLamps;
	Shore mShore;
	Pixel mDusk;
	std::string mGroundText;
	bool mHasOwnGround = true;
	std::vector<Worker> mWorkers;
	std::vector<Meaning> mMeanings;
	std::map<char, Place> mPlaces;
	std::map<char, int> mThings;
	std::map<int, Meaning> mPut; // by cell
	std::vector<int> mLayers[LayerCount];
};

}
