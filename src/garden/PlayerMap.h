#pragma once

#include "engine/Math.h"
#include "engine/Record.h"
#include "garden/MapMode.h"
#include "garden/ProgressManager.h"
#include "garden/rules/Board.h"

#include <map>
#include <vector>

namespace GSProto {
struct CMD_QUERY_PLAYER_DIY_MAP_SC;
struct CSMessage;
struct stBubble;
struct stExternInfo;
struct stMapAddtion;
struct stPlayerDIYMap;
struct stTuvo;
}
struct LayerGrid;

// One of the player's maps as the server keeps it: the ground, the elements with what they still have to do and to
// give, what floats above them, and the areas that are open. It has no scene, so it can still be saved after the player
// has left it.
class PlayerMap {
	const RecordRef<GSProto::stExternInfo> mLists; // the first field, as others refer to what it holds

public:
	// Reads the server's answer. Throws a FormatError if any part of it is damaged.
	PlayerMap(
		eMapMode mode, int activityId, const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer, const ElementBook &book);
	PlayerMap(const PlayerMap &) = delete;

	// The request that saves one part of the map (SaveMapFlags), as it is now.
	GSProto::CSMessage SaveOf(int kind);
	enum class Room { Enough, Little, None };
	// Returns how much room is left in the one network frame in which the server sends the map, which holds about 1200
	// bubbles. A map that does not fit must not be saved, as it could never be loaded again. `elements` is the request
	// that saves the elements.
	Room RoomFor(const GSProto::CSMessage &elements) const;

	// The elements as they lie now, as text (see LayerText.h).
	std::string GetCurDiyMapString() const;
	// What lies on a cell in the server's design of the map, for land that is not open yet; 0 for nothing.
	int DesignedAt(Cell cell) const;

	// Puts an element that has no place on the board into the bubble that holds all such elements.
	void KeepInBubble(int element);
	// An empty bubble of a kind (eAIType), at a place of the ground (x and z).
	GSProto::stBubble &AddBubble(int kind, Vec2 place);

	// Gives a worker to a hero. Returns false when there is no such worker, or when it belongs to a hero already.
	bool HeroEquipTuvo(int tuvoUid, int heroUid);
	// Takes a worker away from its hero. Returns false when there is no such worker.
	bool HeroUnquipTuvo(int tuvoUid);

	// Has these kinds (SaveMapFlags) saved at the end of the frame, and returns the lists, to be changed. Whoever
	// changes a list or a record in it must get it from here; the board and its countdowns call this by themselves.
	GSProto::stExternInfo &Change(int kinds);
	// Raised with the kinds (SaveMapFlags) that must be saved.
	Multicast<int> onChange;
	// The elements that a piece hands out when it is tapped, and the index of the next one. Empty before the first one
	// and after the last one.
	struct Outputs {
		std::vector<int> elements;
		int index = 0;
	};
	Outputs OutputsOf(PieceId piece) const;
	void SetOutputs(PieceId piece, const Outputs &outputs);
	// Opens an area. Its land, with all that lies on it, becomes the player's.
	void OpenArea(int area);
	// Adds healing points that are on their way to sick land; a negative number removes points that are no longer on
	// their way. Points on their way are saved as if they had arrived, because the elements that they came from are
	// gone already.
	void SendHealing(int points);

	const eMapMode mode;
	const int activityId;
	bool isRearranged = false; // whether loading has changed the map: elements had no room, or the clock was set back
	Board board;
	ProgressManager timers{board};

	// The lists that are saved with the map. Those that are read often have names of their own.
	const GSProto::stExternInfo &lists;
	const std::vector<int> &openAreas;
	const std::vector<RecordRef<GSProto::stBubble>> &bubbles;
	const std::vector<RecordRef<GSProto::stTuvo>> &tuvos;

private:
	void ReadLand(const std::vector<LayerGrid> &layers, const ElementBook &book);
	void ReadElements(const LayerGrid &saved);
	void ReadAddtion(const GSProto::stMapAddtion &addtion);
	LayerGrid LayerOf(int kind) const;
	GSProto::stPlayerDIYMap LayerSave(int kind);
	GSProto::stMapAddtion GetMapAddtion();

	std::map<PieceId, Outputs> mOutputs;
	int mHealing = 0;             // healing points on their way
	std::vector<int> mDesign;     // the elements that the server's design has, row by row; empty when it sends none
	std::size_t mOtherLength = 0; // bytes of the server's answer besides elements and bubbles
};

// Replaces a part of the server's answer by what this request saves, because the server does not have that yet.
void PutSave(const GSProto::CSMessage &save, GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);

// The request that saves one list of the extra state; all others in `state` are empty.
GSProto::CSMessage ExtraStateSave(int type, eMapMode mode, const GSProto::stExternInfo &state);
