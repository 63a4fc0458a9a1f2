#pragma once

#include "engine/draw/Canvas.h"

// Lays single quads over a picture in memory, smoothed where they are scaled or turned, as a graphics card does it.
// SoftwareCanvas makes frames of them.

// The quad in steps that are just too fine to be seen. Quads that are equal then look equal.
Quad Rounded(Quad quad);
// A rounded quad, as far as it lies in the clip area. What lies there looks the same however the picture is cut up.
void PaintQuad(const Quad &quad, Pixels &target, const PixelArea &clip);
// Whether a quad fills all of the area around it: it is neither turned nor bent.
bool IsUpright(const Quad &quad);
// Whether nothing can be seen through the picture of a quad, however that lies.
bool IsSolid(const Quad &quad);
