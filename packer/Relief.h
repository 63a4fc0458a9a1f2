#pragma once

#include "packer/Picture.h"

namespace packer {

// What makes flat pictures look like things: one light from the upper left on all of them. Picture characters and large
// shapes get a body, a line around them in their own colours, and a shade on the ground.

// The same as if modelled: thin parts are low, wide parts high, all is round at the border. What is smaller than this,
// in pixels, stays as it is.
Picture Modelled(const Picture &flat, float smallest);

// Puts a line around what is there, in the darkened colours that lie next to it, with a little of the given one.
void Contour(Picture &picture, float width, Pixel tone);

// Puts under what is there the shade of a thing that stands on the ground at this place, and is so wide down there.
void Ground(Picture &picture, float x, float y, float width, float scale);

}
