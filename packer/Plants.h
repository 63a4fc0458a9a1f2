#pragma once

#include "packer/Chance.h"
#include "packer/Picture.h"

#include <vector>

namespace packer {

// Draws what grows, and the clouds above it, out of many small parts that nobody would want to write down one by one.
// Sizes are as in the description of the picture, not scaled; the light comes from the upper left, as everywhere.
class Gardener {
public:
	Gardener(Picture &picture, float scale, Dice dice) : mPicture(picture), mScale(scale), mDice(dice) {}

	// The colours of leaves.
	struct Greens {
		Pixel dark, middle, light;
	};
	// Round lobes covered with leaves. A crown stands on a trunk; a bush is broad at its foot.
	void Crown(const Area &area, const Greens &greens) { Lobes(area, greens, false); }
	void Bush(const Area &area, const Greens &greens) { Lobes(area, greens, true); }
	// Leaves along a line.
	void Vine(const std::vector<float> &points, float width, const Greens &greens);
	// A tuft that spreads from its foot, in several colours.
	void Blades(float x, float foot, float width, float height, const std::vector<Pixel> &colors);
	// Toothed leaves about a point, as palms and ferns have them, spread over so many degrees with the middle one
	// upright. With 360 degrees they lie flat, as seen from above.
	void Fronds(float x, float y, float length, float spread, const Greens &greens);
	void Blossom(float x, float y, float radius, Pixel petals, Pixel eye);

	enum class CloudForm { Wide, Tall, Large, Small };
	struct CloudColors {
		Pixel top, bottom, white, shine;
	};
	void Cloud(float x, float y, float width, CloudForm form, const CloudColors &colors);

private:
	struct Leaf {
		float light, x, y;
	};
	struct Lobe {
		float x, y, wide, high;
	};
	void Lobes(const Area &area, const Greens &greens, bool isBush);
	void DrawLeaves(std::vector<Leaf> leaves, float size, const Greens &greens);
	void Frond(float x, float y, float length, float angle, float drop, const Greens &greens);
	void Fill(const Shape &shape, Pixel top, Pixel bottom, float blur = 0);
	void Fill(const Shape &shape, Pixel color) { Fill(shape, color, color); }

	Picture &mPicture;
	float mScale;
	Dice mDice;
};

}
