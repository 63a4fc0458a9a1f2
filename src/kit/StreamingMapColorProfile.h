#pragma once

#include "kit/StreamingMap.h"

#include <vector>

// Builds a streaming map from a picture in which each colour stands for a block. First, SampleColorsFromTexture lists
// the colours; then somebody sets the block of each; then GenerateMapFromTexture fills the map.
class StreamingMapColorProfile : public Component {
public:
	// Lists the colours of the picture. New colours have no block yet; colours that are no longer in the picture are
	// removed with their blocks. The map is emptied, and gets the size of the picture.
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
	int GetColorIndex(Color color) const; // -1 for an unknown colour

	DESCRIBED(StreamingMapColorProfile, Component)
};
