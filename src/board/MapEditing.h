#pragma once

#include "engine/Component.h"
#include "garden/rules/Board.h"

// What buttons over a building are told: which one it is, what can be done with it, and whether it can become better.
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
	// The ways in which everything can move by one cell. Right is towards higher columns, which is left on the screen.
	enum MoveFlags { Right = 1, Up = 2, Down = 4, Left = 8 };
	static int MovesOf(const Board &board);

	// Each tells its buttons when something has changed for them.
	void UpdateBtnRemoveAll();
	void UpdateMoveAllBtnState();
	void UpdateBtnSave();

	// Whether touches are to take blocks away. What is in hand is let go before. So far this only raises
	// EVENT_MAP_EDIT_ERASE_ON_OFF: no code takes blocks away by touch yet.
	void SetEraseState(bool isOn);
	bool EraseState() const { return m_bEraseState; }

	// The building whose upgrade goes on, if any. It cannot be taken away, and the upgrade ends when the whole
	// board moves.
	Ref<Object> m_UpgradingBlock;

	// Lets go of a piece over a free cell, as a hand would. False when it cannot be moved or has no room there.
	static bool TryMoveSelectedBlockTo(PieceId piece, Cell cell);
	// Makes again what the server has put on a cell. On closed ground it replaces what lies there; on open ground the
	// player's element stays.
	static Ref<Object> PathCreateElementBlock(Cell cell);
	// A new element where the player looks, and the view goes there; null without room.
	Ref<Object> CreateBlock(int blockId);

	// What the server is asked about the upgrade of a building. The board as it stands goes along where the server has
	// to compare it.
	enum class Upgrade { Begin = 1, Cancel = 2, Move = 3, Build = 4 };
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
