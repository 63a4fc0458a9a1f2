#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"
#include "engine/draw/Texture.h"

class Object;
class OrientedBlock;

// Elements of the board in the windows.
namespace elementPicture {
// How an element of the board looks in a window. One that is a single still picture comes as a texture. Of any other, a
// live copy is put into `parent`, a widget, where a cell of the board takes `fScale` units. Without `parent` the
// texture comes for all. `isShowEffect`: with the sparks and stars around the element.
struct Shown {
	Texture texture;
	Ref<Object> skeldaAnimationObj;
};
Shown GetElementTexture(int elementID, Ref<Object> parent, float fScale, int blockSkinId, bool isShowEffect);
// A whole block, shown on the screens and not on the board; none when there is no such element. The caller places
// and destroys it.
Ref<OrientedBlock> GetElementOb(int elementID, int blockSkinId);
// A copy of only the visible part of a block. The first function leaves it inactive; the second puts it below `parent`
// and shows it.
Ref<Object> BlockIcon(int iBlockID, int blockSkinId);
Ref<Object> GetElementOb(int elementID, int blockSkinId, Object &parent, Vec3 angles, Vec3 position, float scale);
// The scale of an element in windows, by the table of elements and the resolution of its picture.
float GetElementScale(int elementID);

// Colour everything visible on and below an object: the first two functions set a colour of the materials, "_Color" or
// "_TintColor"; the third one colours widgets, and labels in another colour.
void SetElementColor(const Object &tree, Color color);
void SetElementColor2(const Object &tree, Color color);
void SetUIColor(const Object &tree, Color widgets, Color labels);
}
