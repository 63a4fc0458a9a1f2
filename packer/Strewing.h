#pragma once

#include "packer/Chance.h"
#include "packer/Source.h"

#include <string>
#include <vector>

namespace packer {

// The layer `strew`: many copies of a few pictures, over an oval, around it, or along a line.
//
//     strew 8 apple pear over 64 50 40 30 size 16 apart 20 turn 30
//     strew 9 bulb_red bulb_blue along 8 14 256 66 504 14 size 12
class Strewing {
public:
	// Reads the rest of a line after its first word.
	Strewing(Line &line, Dice &dice);

	struct Copy {
		std::string picture;
		float x = 0, y = 0;
		float size = 0;
		float turn = 0;
		bool isMirrored = false;
	};
	// Returns the copies in drawing order: the nearer ones last, so that they cover those behind them.
	const std::vector<Copy> &Copies() const { return mCopies; }

	// Reads the names of the pictures to choose from. Does not check the rest of the line.
	static std::vector<std::string> ReadNames(Line &line);

private:
	void Scatter(
		int count, const std::vector<std::string> &names, const std::vector<float> &oval, float apart, Dice &dice);
	void LayInTurn(int count, const std::vector<std::string> &names, const std::vector<float> &points);

	std::vector<Copy> mCopies;
};

}
