#pragma once

#include "kit/StreamingMap.h"

#include <vector>

// Makes a streaming map of a picture: each of its colours stands for a block. First it looks which colours there are;
// somebody gives them their blocks; then it fills the map.
class StreamingMapColorProfile : public Component {
public:
	// Lists the colours of the picture. New ones come without a block, and those that the picture does not have any
	// more go with theirs. The map is emptied, and gets the size of the picture.
	void SampleColorsFromTexture();
	// The lowest row of the picture becomes the lowest row of the map.
	void GenerateMapFromTexture();

	Texture texture;
	float pixelScale = 1;              // pixels in a cell
	float colorDifferenceBias = 0.05f; // colours that differ by less are the same
	std::vector<Color> colors;
	std::vector<Ref<Block>> blocks; // one for each colour
	Ref<StreamingMap> map;

private:
	bool ColorsEqual(Color one, Color other) const;
	int GetColorIndex(Color color) const; // -1 for an unknown one

	DESCRIBED(StreamingMapColorProfile, Component)
};
