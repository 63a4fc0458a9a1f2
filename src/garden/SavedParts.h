#pragma once

#include "core/Distinct.h"
#include "garden/SaveSchedule.h"
#include "records/gs_board.h"

#include <algorithm>
#include <numeric>

// A part of a map or of the player's data that is saved separately, and how the server knows it: as a layer of the map,
// as a list of its extra state, or as the counters. The game and its server use the same list of parts, `savedParts`,
// in whose order they are sent.
struct SavedPart {
	int kind; // SaveMapFlags
	int layer = -1;
	int list = -1; // GSProto::enSaveMapExternInfoType
	// Copies one list from `from` to `to`, and leaves all others as they are.
	void (*copy)(const GSProto::stExternInfo &from, GSProto::stExternInfo &to) = nullptr;

	bool IsOfPlayer() const { return kind & SaveMapFlags::OfPlayer; }
};

// Makes the row of a list that is made up of these fields.
template <auto... Fields>
constexpr SavedPart SavedList(int kind, int list)
{
	return {kind, -1, list,
		[](const GSProto::stExternInfo &from, GSProto::stExternInfo &to) { ((to.*Fields = from.*Fields), ...); }};
}

using ExtraState = GSProto::stExternInfo;
constexpr SavedPart savedParts[] = {
	{SaveMapFlags::TileLayer1, 1},
	{SaveMapFlags::TileLayer4, 4},
	{SaveMapFlags::TileLayer5, 5},
	SavedList<&ExtraState::lstBubble>(SaveMapFlags::Bubble, GSProto::enSaveMapExternInfoType_Bubble),
	SavedList<&ExtraState::lstTuvo>(SaveMapFlags::Tuvo, GSProto::enSaveMapExternInfoType_Tuvo),
	// Some servers add a packed copy of these lists, which is read instead of them. So a save replaces it, too.
	SavedList<&ExtraState::lstElementFlag, &ExtraState::bylstElementFlag>(
		SaveMapFlags::ElementFlag, GSProto::enSaveMapExternInfoType_ElementFlag),
	SavedList<&ExtraState::lstUnlockFlag>(SaveMapFlags::UnlockFlag, GSProto::enSaveMapExternInfoType_UnlockFlag),
	SavedList<&ExtraState::lstActivityRecord>(
		SaveMapFlags::ActivityRecord, GSProto::enSaveMapExternInfoType_ActivityRecord),
	SavedList<&ExtraState::lstElementAwardFlag, &ExtraState::bylstElementAwardFlag>(
		SaveMapFlags::ElementAwardFlag, GSProto::enSaveMapExternInfoType_ElementAwardFlag),
	{SaveMapFlags::Counters},
};
static_assert(std::accumulate(std::begin(savedParts), std::end(savedParts), 0,
				  [](int kinds, const SavedPart &part) { return kinds + part.kind; }) == SaveMapFlags::All,
	"each kind has a number of its own in SaveMapFlags, is in All, and has its row here");
static_assert(AreDistinct(savedParts,
				  [](const SavedPart &one, const SavedPart &other) { return one.list >= 0 && one.list == other.list; }),
	"two lists are saved by one number, and the later one would take the place of the other");

constexpr SavedPart FindSavedPart(int SavedPart::*by, int number)
{
	const auto *part = std::ranges::find(savedParts, number, by);
	return number < 0 || part == std::end(savedParts) ? SavedPart{0} : *part;
}
