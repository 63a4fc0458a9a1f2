#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <string_view>

class Object;

// What the tutorials and the board need of the screens, which are a higher layer (src/screens/home/HomeScreen.cpp).
// No other code below the screens names a part of the home screen. While there is no home screen, nothing happens.
namespace homeScreen {
// The twelve parts of the home screen that a new player gets to see one after the other: workers, energy, magic sticks,
// gold, diamonds; tasks of the day, market, orders, discoveries; level, settings, mail. `shown` has a character for
// each, in this order: 0 hides the part, 1 shows it, and any other leaves it as it is. Blanks do not count.
void ShowDoors(std::string_view shown);
// Shows all of them that the player has reached.
void ShowAllDoors();
// To be called when the player has got further: more of them may open.
void CheckDoors();
// Shows or hides the whole screen over one of the other maps.
void ShowMapScreen(bool isShown);

// Whether the player has a main task that is not done, and how far it is; -1 when he does not have it.
bool HasTask(int task);
int TaskProgress(int task);
// Announces the tasks of the first worker, which the player has already.
void AnnounceWorkerTasks();
// Shows a finger at the counter of the workers, as the player can get more of them.
void PointAtWorkers();
// Shows a finger at the door to the other maps, for a while or until that is opened. False while there is no such door.
bool PointAtMaps(float seconds = 2);

// Whether a free chest can be fetched in the market.
bool IsFreeChestThere();

// Whether a new player still sees the opening scene.
bool IsOpening();

// Where the button lies that a finger points at (GuideTarget).
Vec3 PlaceOf(int target);

// Where a pixel lies on the screen over the board.
Vec3 PlaceOfPixel(Vec3 pixel);
Vec3 PixelOf(Vec3 place);
// The parent of all that rises over the board and fades.
Ref<Object> Tips();
// Where elements are thrown away, and the door of what is special this week; none while the screen has none.
Ref<Object> Trash();
Ref<Object> SpecialActivity();
}
