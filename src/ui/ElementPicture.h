#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"
#include "engine/draw/Texture.h"

class Object;
class OrientedBlock;

// Shows elements of the board in windows.
namespace elementPicture {
// The picture of an element in a window: a texture or, for an element that is more than one still picture, a live copy.
struct Shown {
	Texture texture;
	Ref<Object> skeldaAnimationObj;
};
// Returns the picture of an element. A live copy is put into `parent`, a widget, where a cell of the board takes
// `fScale` units. Without `parent`, all elements come as a texture. `isShowEffect` adds the sparks and stars around the
// element.
Shown GetElementTexture(int elementID, Ref<Object> parent, float fScale, int blockSkinId, bool isShowEffect);
// Returns a copy of a whole block, which the camera of the screens shows instead of the board's. Null when there is no
// such element. The caller places and destroys the copy.
Ref<OrientedBlock> GetElementOb(int elementID, int blockSkinId);
// Return a copy of only the visible part of a block. The first function leaves the copy inactive; the second puts it
// below `parent` and shows it.
Ref<Object> BlockIcon(int iBlockID, int blockSkinId);
Ref<Object> GetElementOb(int elementID, int blockSkinId, Object &parent, Vec3 angles, Vec3 position, float scale);
// Returns the scale of an element in windows, by the table of elements and the resolution of its picture.
float GetElementScale(int elementID);

// Colour everything visible on and below an object: the first two functions set a colour of the materials, "_Color" or
// "_TintColor"; the third one colours widgets, and labels in another colour.
void SetElementColor(const Object &tree, Color color);
void SetElementColor2(const Object &tree, Color color);
void SetUIColor(const Object &tree, Color widgets, Color labels);
}
