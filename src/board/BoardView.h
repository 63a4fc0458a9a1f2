#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"
#include "garden/rules/Cell.h"

#include <string>

class Camera;
class CameraHandler;
class Land;
class Object;

// Converts between cells of the board and places in the world, and finds the camera over the board.
namespace boardView {
// The place of a cell on the ground. In the world, x runs to the right of the screen and z to its top; columns and rows
// run the other way. Each cell lies a little higher than the one before, so that later rows cover earlier ones.
Vec3 PlaceOf(const Land &land, Cell cell, bool isSelected = false);
Cell CellAt(const Land &land, Vec3 place);
// Returns the name that a cell's object has in each layer of the board, such as the elements or the clouds.
std::string NameOf(Cell cell);
// The ground below the middle of a block, where it stands now.
Vec3 MiddleOf(const Object &block);

// The camera over the board; null where there is no board.
Ref<Camera> Eye();
// The component that moves this camera.
Ref<CameraHandler> View();
// The ground in the middle of the view.
Vec3 Middle();
// Whether a block can be seen between the counters and buttons of the home screen, with room for an arrow above it.
bool IsInView(const Ref<Object> &block);
}
