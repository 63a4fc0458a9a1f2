#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"
#include "engine/draw/Texture.h"

class Object;
class OrientedBlock;

// Elements of the board in the windows.
namespace elementPicture {
// What an element of the board looks like in a window: one with a single picture as a flat texture, any other as a
// live copy in the middle of the parent, a widget, with so many units to a cell of the board. Without a parent it
// is always the texture. Sparks and stars around the element show only if wanted.
struct Shown {
	Texture texture;
	Ref<Object> skeldaAnimationObj;
};
Shown GetElementTexture(int elementID, Ref<Object> parent, float fScale, int blockSkinId, bool isShowEffect);
// A whole block, shown on the screens and not on the board; none when there is no such element. The caller places
// and destroys it.
Ref<OrientedBlock> GetElementOb(int elementID, int blockSkinId);
// Only the visible part of a block: switched off, or (the second) in its place below an object of the screens.
Ref<Object> BlockIcon(int iBlockID, int blockSkinId);
Ref<Object> GetElementOb(int elementID, int blockSkinId, Object &parent, Vec3 angles, Vec3 position, float scale);
// How large the table wants it in windows.
float GetElementScale(int elementID);

// Colour all that is seen below an object: the first two functions pictures of the board, by different colours of their
// materials, the third one widgets, with another colour for labels.
void SetElementColor(const Object &tree, Color color);
void SetElementColor2(const Object &tree, Color color);
void SetUIColor(const Object &tree, Color widgets, Color labels);
}
