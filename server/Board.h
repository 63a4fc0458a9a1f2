#pragma once

#include "records/gs_board.h"
#include "server/Request.h"

constexpr int HomeMap = 1000; // as game rule

// One of the lists that belong to a board beside its layers (GSProto::enSaveMapExternInfoType). A new board has the
// areas open and the small workers that everybody begins with.
GSProto::stExternInfo LoadList(const Request &request, int rule, int type);

// Whether there still is the map on which the account's home began.
bool HasItsGarden(const Request &request, std::string_view account);
// Whether anything has been done on the account's home.
bool IsHomeChanged(const Request &request, std::string_view account);

// How many elements of these types are on the home, also below its clouds and in bubbles.
int CountOnHome(const Request &request, const std::vector<int> &types);
// Floats over the home, where the player looks first, until he lets it out.
void PutIntoBubble(Request &request, int element);

// For a player whose home has not been saved yet: which of the gardens it is, and areas that are open besides its own.
void ChooseGarden(Request &request, const std::string &garden);
// The board is as it was designed, next time.
void ForgetBoard(Request &request, int rule);
void OpenAreas(Request &request, const std::vector<int> &areas);
// Of all such parts on it there is the whole, at the place of the first.
void PutTogether(Request &request, int part, int whole);
// Such elements are gone from open land.
void TakeFromOpenLand(Request &request, int element);
// These lie on open land, buildings first, with room around each as large ones need it. When there is none left, they
// lie close together; what overlaps then is offered to the player in a bubble, as on every board.
void PutOnOpenLand(Request &request, std::vector<int> elements);
