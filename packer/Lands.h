#pragma once

#include "packer/PictureBook.h"

#include <map>

namespace packer {

// How the ground of each area looks. content/lands.txt describes it:
//
//     land meadow #cdea8e #97cd62         its light and its dark colour; `sand` behind them: grains in place of blades
//         areas 101 108
//         small tuft daisies clover       strewn about the corners of cells; the first one also stands by itself
//         large bush reeds                along the borders
//
// An area that no land names gets one of them in turn, so that a new map has a look at once.
class Lands {
public:
	struct Look {
		Pixel light, dark;
		bool isSand = false;
		std::vector<std::string> small, large; // pictures
	};

	Lands(const std::filesystem::path &file, const PictureBook &book);

	// Returns the look of an area; null when there is no land at all.
	const Look *Of(int area) const;
	// Returns everything that these looks depend on, as one text (see Workshop).
	const std::string &Recipe() const { return mRecipe; }

private:
	std::vector<Look> mLooks;
	std::map<int, int> mByArea;
	std::string mRecipe;
};

}
