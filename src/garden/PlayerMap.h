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
	// Checks all of the answer before any of it is used: a FormatError when something is damaged.
	PlayerMap(
		eMapMode mode, int activityId, const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer, const ElementBook &book);
	PlayerMap(const PlayerMap &) = delete;

	// The request that saves one part of the map (SaveMapFlags), as it is now.
	GSProto::CSMessage SaveOf(int kind);
	// The server sends a map in one network frame, which has room for some 1200 bubbles. A map that does not fit must
	// not be saved, as it could never be loaded again. `elements` is the request that saves the elements.
	enum class Room { Enough, Little, None };
	Room RoomFor(const GSProto::CSMessage &elements) const;

	// The elements as they lie now, as text (see LayerText.h).
	std::string GetCurDiyMapString() const;
	// What lies on a cell in the server's design of the map, for land that is not open yet; 0 for nothing.
	int DesignedAt(Cell cell) const;

	// Elements without a place on the board wait above it, all in one bubble.
	void KeepInBubble(int element);
	// An empty bubble of a kind (eAIType), at a place of the ground (x and z).
	GSProto::stBubble &AddBubble(int kind, Vec2 place);

	// A worker goes with a hero, or leaves it. False when there is no such worker, or one that is to go has a hero.
	bool HeroEquipTuvo(int tuvoUid, int heroUid);
	bool HeroUnquipTuvo(int tuvoUid);

	// Has these kinds (SaveMapFlags) saved at the end of the frame, and returns the lists, to be changed. Whoever
	// changes a list or a record in it must get it from here; the board and its countdowns call this by themselves.
	GSProto::stExternInfo &Change(int kinds);
	Multicast<int> onChange;
	// The elements that a piece hands out on taps, and the next one's index; empty before the first and after the last.
	struct Outputs {
		std::vector<int> elements;
		int index = 0;
	};
	Outputs OutputsOf(PieceId piece) const;
	void SetOutputs(PieceId piece, const Outputs &outputs);
	// The land of an area becomes the player's, with all that lies on it.
	void OpenArea(int area);
	// Healing points set out for sick land, or are no longer on their way (below 0). Meanwhile they are saved as if
	// they had arrived, because the elements that they came from are gone already.
	void SendHealing(int points);

	const eMapMode mode;
	const int activityId;
	bool isRearranged = false; // loading has changed it: elements had no room any more, or the clock was set back
	Board board;
	ProgressManager timers{board};

	// The lists that are saved with the map, and names for those that many read.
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
	int mHealing = 0;             // on its way
	std::vector<int> mDesign;     // the elements that the server's design has, row by row; empty when it sends none
	std::size_t mOtherLength = 0; // in bytes, of all that comes besides the elements and bubbles
};

// Replaces a part of the server's answer by what this request saves, because the server does not have that yet.
void PutSave(const GSProto::CSMessage &save, GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);

// The request that saves one list of the extra state; all others in `state` are empty.
GSProto::CSMessage ExtraStateSave(int type, eMapMode mode, const GSProto::stExternInfo &state);
