#pragma once

#include "records/gs_board.h"
#include "server/Request.h"

constexpr int HomeMap = 1000; // the game rule of the home, by which requests name its board

// Loads one of the lists that a board has besides its layers; `type` is one of GSProto::enSaveMapExternInfoType. A new
// board has the open areas and the small workers that everybody begins with.
GSProto::stExternInfo LoadList(const Request &request, int rule, int type);

// Whether there still is the map on which the account's home began.
bool HasItsGarden(const Request &request, std::string_view account);
// Whether anything has been done on the account's home.
bool IsHomeChanged(const Request &request, std::string_view account);

// Counts the elements of these types on the home, including those below clouds and in bubbles.
int CountOnHome(const Request &request, const std::vector<int> &types);
// Puts an element into a bubble, which floats over the home, where the player looks first, until he taps it.
void PutIntoBubble(Request &request, int element);
// Removes all that was saved of a board, so that it begins anew as it was designed.
void ForgetBoard(Request &request, int rule);

// The functions below lay out a home on which nobody has played yet.

// Sets the map with which the home begins, by its name in GameData::gardens.
void ChooseGarden(Request &request, const std::string &garden);
// Opens areas besides those that are open for everybody.
void OpenAreas(Request &request, const std::vector<int> &areas);
// Replaces all elements `part` by a single `whole`, at the place of the first. To be called before the two functions
// below, as it begins with the elements of the design.
void PutTogether(Request &request, int part, int whole);
// Removes this element everywhere on open land.
void TakeFromOpenLand(Request &request, int element);
// Places elements on open land, buildings first, with as much room around each as large ones need. When no such place
// is left, the rest lie close together; elements that overlap are then offered to the player in a bubble, as on every
// board.
void PutOnOpenLand(Request &request, std::vector<int> elements);
