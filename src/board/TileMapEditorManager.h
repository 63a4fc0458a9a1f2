#pragma once

#include "board/EnergyRecovery.h"
#include "board/Reached.h"
#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/PerRun.h"
#include "engine/Routine.h"
#include "garden/BoardCounters.h"
#include "garden/OpenMap.h"
#include "garden/SaveSchedule.h"
#include "garden/rules/Cell.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class BlockDragging;
class Board;
class Camera;
class PlayerMap;
class TileClouds;
class TileGrey;
class TileHealth;
class TileMapEdit;

// The board that the player is on. It shows the map that the session brings (see BoardSession). Screens, elements,
// creatures and tutorials reach the board through it. It lives as long as the board's scene.
class TileMapEditorManager : public Component {
public:
	inline static Ref<TileMapEditorManager> instance;

	// Whether a drop has ever drifted into the view. Kept on this device; nothing else depends on it yet.
	inline static PerRun<bool> s_WaterDropTip;
	static void LoadUserSetting();
	static void SaveUserSetting();

	// Changes to another board. Unsaved changes of the old one are sent first.
	static void LoadSceneSync(eMapMode mode, int activityId = -1);
	// To be called right before another scene replaces the board. Combines at once what the player has just dropped.
	static void LeaveBoard();
	// To be called when the board that is being loaded will not come. Opens its screens without it, so that the player
	// can be told why.
	static void GiveUpLoading();
	static bool HasInstance() { return bool(instance); }
	// Raised when the board cannot be shown, because its maps are damaged or the elements' data cannot be read.
	inline static Multicast<> onNothingToPlay;

	Ref<Camera> EditCamera() const;
	// Returns the board in play, or null until it is shown.
	Board *GetBoard() const;
	PlayerMap *GetMap() const { return mMap.get(); }
	void SaveMap(int kinds); // SaveMapFlags; not needed for what the map changes itself
	// The layers of the board: its elements, the clouds over closed land, the clouds over sick land, and the fog.
	Ref<TileMapEdit> Elements() const { return m_tileMapEdit; }
	Ref<TileClouds> Clouds() const { return m_tileClouds; }
	Ref<TileHealth> Health() const { return m_tileHealth; }
	Ref<TileGrey> Fog() const { return m_tileGrey; }
	// Sets whether this is another player's board. It can only be looked at: nothing on it can be touched, and nothing
	// is saved. Its land is as open as its owner's level allows.
	void SetGuestState(bool isGuest, int unlockBlockLV = 1);
	inline static Multicast<bool> onGuestState;
	bool IsGuest() const { return reached::hostLevel > 0; }

	// Notes in the profile up to which level the player's land is open.
	static void SetBlockUnlockLV(int level);

	// Old names. New code calls the functions in Reached.h.
	static void SetElementAwardFlag(int blockId) { reached::SetAward(blockId, true); }
	static void RemoveElementAwardFlag(int blockId) { reached::SetAward(blockId, false); }
	static void CheckFindNewElement(int blockId) { reached::Find(blockId); }
	static int GetPlayerLV() { return reached::Level(); }

	Ref<Object> UnlockRoot() const; // the parent of the markers over closed land

	// Seconds until the next point of energy; 0 while none is to come.
	static float GetEnergyRecoveryLeftTime();
	// How many workers are busy on the home map, counted from the elements there. EVENT_UI_WORKERS_REFRESH is raised
	// when this or the number of all workers changes.
	inline static PerRun<int> m_InProgressWorkerNum;

	// Shows an amount that flies from a place of the board to its counter. Does not change the counter, which reports
	// its own changes.
	static void NotifyUIPropChanged(ePropId type, int value, int iChangeValue, Vec3 position);
	// Asks the server for what it gives in exchange for a block (see usedElements). The caller removes the block.
	void UseBlock_Send2Server(const Object &block);

protected:
	void OnCreated() override;
	void OnStart() override;
	void OnFrame() override;
	void OnDestroyed() override;

private:
	void HandleMapEditSaveEvent(int layer);
	void HandleChange(int) { mHasOtherWork = true; }
	void HandleGuildTaskEvent(int task);
	void ShowActivity();
	void HandleDamage() { TellDamage(); }
	Routine TellDamage();
	static void OpenScreens();
	static void CloseLoading();
	void ShowMap(const std::shared_ptr<PlayerMap> &map);
	Routine InitUserMap();
	void CheckBubbleInBag();
	void CountWorkers();
	void HandleRefreshPropertyEvent();

	std::shared_ptr<PlayerMap> mMap; // what the scene shows
	bool mIsStanding = false;        // whether the board and its screens are shown; stays true when a newer map comes
	Routine mBuilding;
	EnergyRecovery mEnergyRecovery;
	int mWorkersTold = 0;       // the number of all workers that was last reported
	bool mHasOtherWork = false; // whether the map has changed since the busy workers were counted
	Ref<TileMapEdit> m_tileMapEdit;
	Ref<TileClouds> m_tileClouds;
	Ref<TileHealth> m_tileHealth;
	Ref<TileGrey> m_tileGrey;
	Ref<BlockDragging> mDragging;

	DESCRIBED(TileMapEditorManager, Component)
};

// Returns the board in play, or null until it is shown and in scenes without one.
Board *TheBoard();
