#pragma once

#include "engine/draw/Canvas.h"

// Paints single quads over a picture in memory, smoothed where they are scaled or turned, as a graphics card does it.
// SoftwareCanvas composes its frames of them.

// Returns the quad with its corners and colour rounded to steps that are just too fine to be seen. So a piece that
// hardly moves mostly stays equal from frame to frame.
Quad Rounded(Quad quad);
// Paints a rounded quad, as far as it lies in the clip area. Its pixels are the same however the picture is divided
// into such areas.
void PaintQuad(const Quad &quad, Pixels &target, const PixelArea &clip);
// Whether a quad is an upright rectangle: neither turned nor bent.
bool IsUpright(const Quad &quad);
// Whether the picture of a quad is opaque everywhere.
bool IsSolid(const Quad &quad);
