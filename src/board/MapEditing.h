#pragma once

#include "engine/Component.h"
#include "garden/rules/Board.h"

// What events tell the buttons over a building: which building it is, what can be done with it, and whether it can be
// upgraded.
struct EventArgs_BuildBlock {
	int iBlockID = 0;
	Ref<Object> curBlock;
};
struct EventArgs_BuildingParam {
	bool bBubble = false;
	bool bEquipped = false;
	int blockID = 0;
	int curEnergy = 0;
	int maxEnergy = 0;
	bool bShowCollectBtn = false;

	bool operator==(const EventArgs_BuildingParam &) const = default;
};
struct EventArgs_UpgradeHintParam {
	int blockID = 0;
	bool bCanUpgrade = false;
};

// Lays out the board by hand: moves everything by one cell, takes single blocks away, and puts new buildings where they
// fit. The game has no buttons for that yet: they would raise the events EVENT_MAP_EDIT_... and EVENT_BUILD_BLOCK...,
// and follow the state that this component reports. It must sit on the same object as TileMapEditorManager.
class MapEditing : public Component {
public:
	// The directions in which everything can move by one cell. Right is towards higher columns, which is left on the
	// screen.
	enum MoveFlags { Right = 1, Up = 2, Down = 4, Left = 8 };
	static int MovesOf(const Board &board);

	// These raise the events that tell the buttons their state; the first two only when the state has changed.
	void UpdateBtnRemoveAll();
	void UpdateMoveAllBtnState();
	void UpdateBtnSave();

	// Whether touches are to take blocks away. What is in hand is let go before. So far this only raises
	// EVENT_MAP_EDIT_ERASE_ON_OFF: no code takes blocks away by touch yet.
	void SetEraseState(bool isOn);
	bool EraseState() const { return m_bEraseState; }

	// The building that is being upgraded, if any. It cannot be taken away, and the upgrade ends when the whole board
	// moves.
	Ref<Object> m_UpgradingBlock;

	// Moves a piece to a free cell, as if the player had dropped it there. Returns false when the piece cannot be moved
	// or has no room there.
	static bool TryMoveSelectedBlockTo(PieceId piece, Cell cell);
	// Creates the element that the server's design of the map has on a cell. On closed ground it replaces the element
	// there; on open ground the player's element stays.
	static Ref<Object> PathCreateElementBlock(Cell cell);
	// Creates an element near the middle of the view, and moves the view there. Returns null when there is no room.
	Ref<Object> CreateBlock(int blockId);

	enum class Upgrade { Begin = 1, Cancel = 2, Move = 3, Build = 4 };
	// Sends the server a request about the upgrade of a building. Some requests include the whole board, because the
	// server compares it.
	static void SendUpgradeMsg(Upgrade what, int blockId, Cell cell = {});
	// Tells the server that the upgrade is finished: because its time is over, or at once for a price.
	static void SendUpgradeFinishMsg(int blockId, Cell cell, bool isImmediate);

protected:
	void OnCreated() override;
	void OnStart() override;

private:
	static void CountUpgrade(int blockId);
	void HandleMapEditMoveAllOnOffEvent(bool isOn);
	void HandleMapEditMoveAll(int direction);
	void HandleMapEditRemvoOneBlockgEvent(const Ref<Object> &block);
	void HandleMapEditBuildBlock(int blockId);
	void HandleMapEditBuildBlockConfirm();
	void HandleMapEditBuildBlockCancel();

	bool m_bMovingAll = false;
	bool m_bEraseState = false;
	bool m_IsMapEmpty = false;
	int m_MoveAllStateFlags = Right | Up | Down | Left;

	DESCRIBED(MapEditing, Component)
};
