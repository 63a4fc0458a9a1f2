#pragma once

#include "packer/Picture.h"

namespace packer {

// Makes flat pictures look like solid things, all lit from the upper left. Picture characters and large shapes get a
// body, a line around them in their own colours, and a shadow on the ground.

// Returns the picture as if it showed a solid thing: thin parts are low, wide parts high, and all is round at the
// border. Pictures smaller than `smallest` pixels stay as they are.
Picture Modelled(const Picture &flat, float smallest);

// Puts a line around what is there, in the darkened colours that lie next to it, with a little of the given one.
void Contour(Picture &picture, float width, Pixel tone);

// Puts under what is there the shadow of a thing that stands on the ground at this place, and is so wide there.
void Ground(Picture &picture, float x, float y, float width, float scale);

}
