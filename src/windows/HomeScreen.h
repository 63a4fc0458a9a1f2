#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <string_view>

class Object;

// What the tutorials and the board need of the home screen, which belongs to a higher layer
// (src/screens/home/HomeScreen.cpp). No other code below the screens names a part of the home screen. While there is no
// home screen, these functions do nothing.
namespace homeScreen {
// Shows or hides the twelve parts of the home screen that a new player gets to see one after the other: workers,
// energy, magic sticks, gold, diamonds; tasks of the day, market, orders, discoveries; level, settings, mail. `shown`
// has a character for each, in this order: 0 hides the part, 1 shows it, and any other leaves it as it is. Blanks do
// not count.
void ShowDoors(std::string_view shown);
// Shows all parts that the player has reached.
void ShowAllDoors();
// Shows the parts that the player has reached meanwhile. To be called when he has got further.
void CheckDoors();
// Shows or hides the whole screen over the board, on whatever map.
void ShowMapScreen(bool isShown);
bool IsMapScreenShown();

// Whether the player has a main task that is not done, and how far it is; -1 when he does not have it.
bool HasTask(int task);
int TaskProgress(int task);
// Announces the tasks that came with the first worker. The player has them already.
void AnnounceWorkerTasks();
// Shows a finger at the counter of the workers, as the player can get more of them.
void PointAtWorkers();
// Shows a finger at the door to the other maps, for a while or until the door is opened. Returns false while there is
// no such door.
bool PointAtMaps(float seconds = 2);

// Whether a free chest can be fetched in the market.
bool IsFreeChestThere();

// Whether a new player still sees the opening scene.
bool IsOpening();

// Returns the place of a button at which a finger points; `target` is a GuideTarget.
Vec3 PlaceOf(int target);

// Whether one of its buttons lies over a pixel of the display.
bool IsCovered(Vec2 pixel);
// Convert between a pixel of the display and a place on the home screen.
Vec3 PlaceOfPixel(Vec3 pixel);
Vec3 PixelOf(Vec3 place);
// Returns the parent of texts and icons that rise over the board and fade.
Ref<Object> Tips();
// Return the trash, into which elements are thrown, and the button of this week's special activity. Null while the home
// screen has none.
Ref<Object> Trash();
Ref<Object> SpecialActivity();
}
