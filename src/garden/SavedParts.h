#pragma once

#include "garden/SaveSchedule.h"
#include "records/gs_board.h"

#include <algorithm>

// What can be saved, in the order in which it leaves, and how the server knows it: as a layer of the map, as a list of
// its extra state, or as the counters.
struct SavedPart {
	int kind; // SaveMapFlags
	int layer = -1;
	int list = -1;
};
constexpr SavedPart savedParts[] = {
	{SaveMapFlags::TileLayer1, 1},
	{SaveMapFlags::TileLayer4, 4},
	{SaveMapFlags::TileLayer5, 5},
	{SaveMapFlags::Bubble, -1, GSProto::enSaveMapExternInfoType_Bubble},
	{SaveMapFlags::Tuvo, -1, GSProto::enSaveMapExternInfoType_Tuvo},
	{SaveMapFlags::ElementFlag, -1, GSProto::enSaveMapExternInfoType_ElementFlag},
	{SaveMapFlags::UnlockFlag, -1, GSProto::enSaveMapExternInfoType_UnlockFlag},
	{SaveMapFlags::ActivityRecord, -1, GSProto::enSaveMapExternInfoType_ActivityRecord},
	{SaveMapFlags::ElementAwardFlag, -1, GSProto::enSaveMapExternInfoType_ElementAwardFlag},
	{SaveMapFlags::Counters},
};

constexpr SavedPart FindSavedPart(int SavedPart::*by, int number)
{
	const auto *part = std::ranges::find(savedParts, number, by);
	return number < 0 || part == std::end(savedParts) ? SavedPart{0} : *part;
}
