#pragma once

#include "packer/Picture.h"

#include <string>

namespace packer {

// Draws a picture character in full colour, without the empty space around it. The name is the character itself, or its
// code points, as in "U+1F331" or "U+2764+FE0F". Returns an empty picture when the font lacks it.
Picture ColorGlyph(const std::string &name);

// A line of text in white, as high as the font's lines at this size.
Picture WhiteText(const std::string &text, int size);

}
