#pragma once

#include "records/gs_board.h"
#include "server/Request.h"

constexpr int HomeMap = 1000; // its game rule

// One of the lists that belong to a board besides its layers (GSProto::enSaveMapExternInfoType). A new board has the
// open areas and the small workers that everybody begins with.
GSProto::stExternInfo LoadList(const Request &request, int rule, int type);

// Whether there still is the map on which the account's home began.
bool HasItsGarden(const Request &request, std::string_view account);
// Whether anything has been done on the account's home.
bool IsHomeChanged(const Request &request, std::string_view account);

// How many elements of these types are on the home, also below its clouds and in bubbles.
int CountOnHome(const Request &request, const std::vector<int> &types);
// The element floats in a bubble over the home, where the player looks first, until he taps it.
void PutIntoBubble(Request &request, int element);
// Removes all that was saved of a board, so that it begins anew as it was designed.
void ForgetBoard(Request &request, int rule);

// All that follows lays out a home on which nobody has played yet.

// Sets which of the gardens it is (GameData).
void ChooseGarden(Request &request, const std::string &garden);
// Opens areas besides those that are open for everybody.
void OpenAreas(Request &request, const std::vector<int> &areas);
// Replaces all elements `part` by a single `whole`, at the place of the first.
void PutTogether(Request &request, int part, int whole);
// Removes all such elements from open land.
void TakeFromOpenLand(Request &request, int element);
// Places elements on open land, buildings first, with as much room around each as large ones need. When there is none
// left, they lie close together; what overlaps then is offered to the player in a bubble, as on every board.
void PutOnOpenLand(Request &request, std::vector<int> elements);
