#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <string_view>

class Object;

// What the tutorials and the board ask of the screens, which lie above them (src/screens/home/HomeScreen.cpp). Nobody
// else below names a part of the home screen. Without one nothing happens.
namespace homeScreen {
// The twelve parts of the home screen that a new player gets to see one after the other: workers, energy, magic sticks,
// gold, diamonds; tasks of the day, market, orders, discoveries; level, settings, mail. In this order 0 hides one, 1
// shows it, and any other sign but a blank leaves it as it is.
void ShowDoors(std::string_view shown);
// All, as far as the player has come.
void ShowAllDoors();
// Some may open now.
void CheckDoors();
// The whole screen over one of the other maps.
void ShowMapScreen(bool isShown);

// Whether the player has a main task that is not done, and how far it is.
bool HasTask(int task);
int TaskProgress(int task);
// The first worker's tasks are there already; now they are announced.
void AnnounceWorkerTasks();
// A finger at the counter of the workers: there could be more.
void PointAtWorkers();
// For a while at the door to the other maps, but not once it is opened. False while it is not there.
bool PointAtMaps(float seconds = 2);

// In the market, to be fetched.
bool IsFreeChestThere();

// Until a new player has landed.
bool IsOpening();

// Where the button lies that a finger points at (GuideTarget).
Vec3 PlaceOf(int target);

// Where a pixel lies on the screen over the board.
Vec3 PlaceOfPixel(Vec3 pixel);
Vec3 PixelOf(Vec3 place);
// What rises over the board and fades is hung on here.
Ref<Object> Tips();
// Where elements are thrown away, and the door of what is special this week; none while the screen has none.
Ref<Object> Trash();
Ref<Object> SpecialActivity();
}
