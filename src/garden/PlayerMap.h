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
	const RecordRef<GSProto::stExternInfo> mLists; // the first field, as others are names for what it holds

public:
	// All of the answer is checked before any of it counts: a FormatError when something is damaged.
	PlayerMap(
		eMapMode mode, int activityId, const GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer, const ElementBook &book);
	PlayerMap(const PlayerMap &) = delete;

	// The request that saves one part of the map (SaveMapFlags), as it is now.
	GSProto::CSMessage SaveOf(int kind);
	// A map comes back in one frame, which holds some 1200 bubbles. What does not fit would be lost if it were saved.
	// Told with the request that saves the elements as they are.
	enum class Room { Enough, Little, None };
	Room RoomFor(const GSProto::CSMessage &elements) const;

	// The elements as they lie now, as text (see LayerText.h).
	std::string GetCurDiyMapString() const;
	// What the server has put on a cell that nobody has been on yet; 0 for nothing.
	int DesignedAt(Cell cell) const;

	// Elements without a place on the board wait in a bubble above it, all in the same.
	void KeepInBubble(int element);
	// An empty bubble of a kind (eAIType), at a place of the ground (x and z).
	GSProto::stBubble &AddBubble(int kind, Vec2 place);

	// A worker goes with a hero, or leaves it. False when there is no such worker, or it has another hero.
	bool HeroEquipTuvo(int tuvoUid, int heroUid);
	bool HeroUnquipTuvo(int tuvoUid);

	// Something of these kinds changes (SaveMapFlags), and is saved as it is at the end of the frame. The board and its
	// countdowns say it themselves; whoever changes a list, or a record in it, gets the list from here.
	GSProto::stExternInfo &Change(int kinds);
	Multicast<int> onChange;
	// What an element hands out on taps, and how far it is; nothing before it has begun, and after its end.
	struct Outputs {
		std::vector<int> elements;
		int index = 0;
	};
	Outputs OutputsOf(PieceId piece) const;
	void SetOutputs(PieceId piece, const Outputs &outputs);
	// The land of an area becomes the player's, with all that lies on it.
	void OpenArea(int area);
	// Healing sets out for sick land, or has come to an end (below 0). It is saved as if it was there: what it was made
	// of has gone already.
	void SendHealing(int points);

	const eMapMode mode;
	const int activityId;
	bool isRearranged = false; // since it was saved: elements had no room any more, or the clock was set back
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
	std::vector<int> mDesign;     // row by row; empty where the server has none of its own
	std::size_t mOtherLength = 0; // in bytes, of all that comes beside the elements and bubbles
};

// Puts what a request saves in the place of what the server has answered: it does not have it yet.
void PutSave(const GSProto::CSMessage &save, GSProto::CMD_QUERY_PLAYER_DIY_MAP_SC &answer);

// Saves one list of the extra state, the only one that is filled.
GSProto::CSMessage ExtraStateSave(int type, eMapMode mode, const GSProto::stExternInfo &state);
