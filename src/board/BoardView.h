#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"
#include "garden/rules/Cell.h"

#include <string>

class Camera;
class CameraHandler;
class Land;
class Object;

// Where things lie on the board, and what the player sees of it. Whatever is shown there asks here.
namespace boardView {
// The place of a cell on the ground. In the world, x runs to the right of the screen and z to its top; columns and rows
// run the other way. Each cell lies a little higher than the one before, so that later rows cover earlier ones.
Vec3 PlaceOf(const Land &land, Cell cell, bool isSelected = false);
Cell CellAt(const Land &land, Vec3 place);
// The name of the object on a cell; no other object of its layer has it.
std::string NameOf(Cell cell);
// The ground below the middle of a block, where it stands now.
Vec3 MiddleOf(const Object &block);

// The camera over the board; null where there is no board.
Ref<Camera> Eye();
// What moves that camera.
Ref<CameraHandler> View();
// The ground in the middle of the view.
Vec3 Middle();
}
